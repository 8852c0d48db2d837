// Kinds of characters that tell text from signs.
#pragma once

#include <algorithm>
#include <string_view>

#include "platform/interface/scripts.h"

namespace host {

/// Tells which form of the letter or sign before it is meant.
inline bool IsVariationSelector(char16_t unit) { return unit >= 0xFE00 && unit < 0xFE10; }

/// Roughly: whatever is no sign, in all scripts.
inline bool IsLetter(char16_t unit) {
  const bool isAccentAlone = unit >= 0x2C2 && unit < 0x2E0;
  return (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z') ||
         (unit >= 0xC0 && unit < 0x2000 && unit != 0xD7 && unit != 0xF7 && !isAccentAlone) ||
         (unit >= 0x3040 && !IsVariationSelector(unit));
}

/// Letters that are made for formulas have two units each, and make no words.
inline bool IsLetterOfWord(char16_t unit) { return IsLetter(unit) && (unit < 0xD800 || unit >= 0xE000); }

inline bool IsDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }

/// Scripts other than Latin, Greek and Cyrillic have neither capital nor small letters.
inline bool IsCapital(char16_t unit) {
  return (unit >= u'A' && unit <= u'Z') || (unit >= 0xC0 && unit <= 0xDE) || (unit >= 0x391 && unit <= 0x3A9) ||
         (unit >= 0x400 && unit <= 0x42F);
}
inline bool IsSmall(char16_t unit) {
  return (unit >= u'a' && unit <= u'z') || (unit >= 0xDF && unit <= 0xFF) || (unit >= 0x3B1 && unit <= 0x3C9) ||
         (unit >= 0x430 && unit <= 0x45F);
}

/// The small letter of a capital, and all else as it is.
inline char16_t SmallLetter(char16_t unit) {
  if (!IsCapital(unit)) return unit;
  return unit + (unit >= 0x400 && unit < 0x410 ? 0x50 : 0x20);
}

/// False for an empty text: not every font says what its signs mean.
inline bool BeginsSmall(std::u16string_view text) { return !text.empty() && IsSmall(text.front()); }

/// Words in capitals, as titles are set that have the size and the typeface of the text.
inline bool IsInCapitals(std::u16string_view text) {
  constexpr std::ptrdiff_t kFewest = 5;
  const std::ptrdiff_t capitals = std::ranges::count_if(text, IsCapital);
  return capitals >= kFewest && 2 * capitals > std::ssize(text) && capitals == std::ranges::count_if(text, IsLetter);
}

/// As wide as two Latin letters: Chinese and Japanese characters, and Korean syllables.
inline bool IsFullWidth(char16_t unit) { return IsIdeographic(unit) || (unit >= 0xAC00 && unit < 0xD7B0); }

inline bool HasLetter(std::u16string_view text) { return std::any_of(text.begin(), text.end(), IsLetter); }

inline bool HasLetterOrDigit(std::u16string_view text) {
  return std::any_of(text.begin(), text.end(), [](char16_t unit) { return IsLetter(unit) || IsDigit(unit); });
}

/// A bullet, an arrow or a brace, which says nothing where it stands by itself.
inline bool IsOrnament(std::u16string_view text) {
  const char16_t sign = text.size() == 1 ? text.front() : u' ';
  return sign == u'{' || sign == u'}' || sign == 0x2022 || (sign >= 0x2190 && sign < 0x2200) ||
         (sign >= 0x25A0 && sign < 0x2600);
}

/// Of the dots between a title and its page.
inline constexpr std::u16string_view kLeaders = u".\u00b7\u2024\u2025\u2026_";
inline bool IsLeader(std::u16string_view text) {
  return !text.empty() && text.find_first_not_of(kLeaders) == text.npos;
}

}  // namespace host
