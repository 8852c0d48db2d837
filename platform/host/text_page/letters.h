// What a character is, in whatever script: everybody asks here, and nobody keeps lists of letters, digits or stops.
// Most text is in Latin letters, which have a short way.
#pragma once

#include <algorithm>
#include <string_view>

#include "platform/interface/scripts.h"

namespace host {

/// Answers the questions of the functions below for characters beyond ASCII.
namespace unicode {

inline constexpr char16_t kFirst = 0x80;

bool IsLetter(char16_t unit);
bool IsCapital(char16_t unit);
bool IsSmall(char16_t unit);
bool IsFromRight(char16_t unit);
bool EndsSentence(char16_t unit);
int DigitOf(char16_t unit);

}  // namespace unicode

/// True for a sign that tells which form of the letter or sign before it is meant.
bool IsVariationSelector(char16_t unit);

/// True for a character whose meaning only the font knows.
inline bool IsPrivate(char16_t unit) { return unit >= 0xE000 && unit < 0xF900; }

/// True for letters, for the marks on them, for halves of a character that takes two units, and for characters that
/// only the font knows.
inline bool IsLetter(char16_t unit) {
  if (unit >= unicode::kFirst) return unicode::IsLetter(unit);
  return (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z');
}

/// True for letters that words are made of. Letters for formulas have two units each, and make no words.
inline bool IsLetterOfWord(char16_t unit) { return IsLetter(unit) && (unit < 0xD800 || unit >= 0xE000); }

/// True for a mark that stands on the letter before it and takes no room of its own. Marks that formulas have over and
/// through their letters are painted first, and do not count.
bool IsMark(char16_t unit);
inline bool BeginsWithMark(std::u16string_view text) { return !text.empty() && IsMark(text.front()); }
/// True for a letter that has an accent in it.
bool HasAccent(char16_t unit);

/// Returns the value of a digit of any script, from 0 to 9; -1 for everything else.
inline int DigitOf(char16_t unit) {
  if (unit >= unicode::kFirst) return unicode::DigitOf(unit);
  return unit >= u'0' && unit <= u'9' ? unit - u'0' : -1;
}
inline bool IsDigit(char16_t unit) { return DigitOf(unit) >= 0; }

/// True for a capital letter. Most scripts have neither capital nor small ones.
inline bool IsCapital(char16_t unit) {
  return unit >= unicode::kFirst ? unicode::IsCapital(unit) : unit >= u'A' && unit <= u'Z';
}
inline bool IsSmall(char16_t unit) {
  return unit >= unicode::kFirst ? unicode::IsSmall(unit) : unit >= u'a' && unit <= u'z';
}
/// True for a letter of a script without capitals, which does not tell where a sentence begins.
bool IsCaseless(char16_t unit);
inline bool BeginsCaseless(std::u16string_view text) { return !text.empty() && IsCaseless(text.front()); }
/// Returns the small letter of a capital, and any other character as it is.
char16_t SmallLetter(char16_t unit);

/// True for a full stop, a question mark or an exclamation mark.
inline bool EndsSentence(char16_t unit) {
  return unit >= unicode::kFirst ? unicode::EndsSentence(unit) : unit == u'.' || unit == u'?' || unit == u'!';
}
/// True for a sign that stands right behind a word: the end of a sentence, a comma, a colon and the like.
bool IsStop(char16_t unit);
/// True for a sign that ends a sentence, and for a colon, which leads to something else.
bool EndsStatement(char16_t unit);
/// True for a comma or a hyphen, behind which the sentence goes on.
bool KeepsSentenceOpen(char16_t unit);

/// True for letters of Hebrew, Arabic and the like with their marks and signs. Their digits run from the left, as
/// everywhere.
inline bool IsFromRight(char16_t unit) { return unit >= unicode::kFirst && unicode::IsFromRight(unit); }

/// The kinds of characters that matter for the order on a line with such letters.
enum class OrderKind {
  kFromLeft,
  kFromRight,
  kArabic,
  kDigit,
  kArabicDigit,
  kPoint,  // stands within numbers: 1,250.50
  kSign,   // stands between them: 0791-555
  kUnit,   // stands beside them: 20%
  kTab,
  kOther
};
OrderKind OrderKindOf(char16_t unit);
inline bool IsLetterFromRight(OrderKind kind) { return kind == OrderKind::kFromRight || kind == OrderKind::kArabic; }

/// True for a character as wide as two Latin letters: Chinese and Japanese characters, and Korean syllables.
bool IsFullWidth(char16_t unit);

/// True when the text begins with a small letter. False for an empty text, since not every font says what its signs
/// mean.
inline bool BeginsSmall(std::u16string_view text) { return !text.empty() && IsSmall(text.front()); }

/// True for words in capitals. Titles that have the size and the typeface of the text are set so.
inline bool IsInCapitals(std::u16string_view text) {
  constexpr std::ptrdiff_t kFewest = 5;
  const std::ptrdiff_t capitals = std::ranges::count_if(text, IsCapital);
  return capitals >= kFewest && 2 * capitals > std::ssize(text) && capitals == std::ranges::count_if(text, IsLetter);
}

inline bool HasLetter(std::u16string_view text) { return std::any_of(text.begin(), text.end(), IsLetter); }

inline bool HasLetterOrDigit(std::u16string_view text) {
  return std::any_of(text.begin(), text.end(), [](char16_t unit) { return IsLetter(unit) || IsDigit(unit); });
}

/// True for a bullet, an arrow or a brace, which says nothing when it stands by itself.
inline bool IsOrnament(std::u16string_view text) {
  const char16_t sign = text.size() == 1 ? text.front() : u' ';
  return sign == u'{' || sign == u'}' || sign == 0x2022 || (sign >= 0x2190 && sign < 0x2200) ||
         (sign >= 0x25A0 && sign < 0x2600);
}

/// The dots that lead from a title to its page.
inline constexpr std::u16string_view kLeaders = u".\u00b7\u2024\u2025\u2026_";
inline bool IsLeader(std::u16string_view text) {
  return !text.empty() && text.find_first_not_of(kLeaders) == text.npos;
}

}  // namespace host
