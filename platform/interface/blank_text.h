// What the accessibility rules take for no text at all.
#pragma once

#include <algorithm>
#include <string_view>

/// True for a text that nobody would see or hear.
inline bool IsBlank(std::u16string_view text) {
  constexpr std::u16string_view kWideSpaces = u"\u00A0\u00AD\u200B\u2028\u2029\u202F\u205F\u2060\u3000\uFEFF";
  return std::ranges::all_of(text, [&](char16_t c) {
    return c <= u' ' || (c >= u'\u2000' && c <= u'\u200A') || kWideSpaces.find(c) != kWideSpaces.npos;
  });
}
