// Characters that are no part of a text, but that a terminal obeys: with them a document could steer whoever shows it.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

inline bool IsControl(char16_t c) { return c < u' ' || (c >= 0x7F && c < 0xA0); }

/// The text without control characters. Tabs and ends of lines stay. Other controls with which old programs break lines
/// become blanks.
inline std::u16string WithoutControls(std::u16string_view text) {
  constexpr std::u16string_view kLayout = u"\t\n\r";
  constexpr std::u16string_view kBreaks = u"\v\f\u0085";
  std::u16string shown(text);
  std::ranges::replace_if(
      shown, [&](char16_t c) { return kBreaks.find(c) != kBreaks.npos; }, u' ');
  std::erase_if(shown, [&](char16_t c) { return IsControl(c) && kLayout.find(c) == kLayout.npos; });
  return shown;
}
