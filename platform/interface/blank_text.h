// What is white space, and what the accessibility rules take for no text at all.
#pragma once

#include <algorithm>
#include <string_view>

/// True for white space, also for spaces at which no line may break.
inline bool IsSpace(char16_t c) {
  constexpr std::u16string_view kSpaces = u" \u0085\u00A0\u1680\u2028\u2029\u202F\u205F\u3000";
  return (c >= u'\t' && c <= u'\r') || (c >= u'\u2000' && c <= u'\u200A') || kSpaces.find(c) != kSpaces.npos;
}

/// True for a text that nobody would see or hear.
inline bool IsBlank(std::u16string_view text) {
  constexpr std::u16string_view kInvisible = u"\u00AD\u200B\u2060\uFEFF";
  return std::ranges::all_of(
      text, [&](char16_t c) { return c < u' ' || IsSpace(c) || kInvisible.find(c) != kInvisible.npos; });
}
