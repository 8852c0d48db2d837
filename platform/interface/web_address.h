// Web addresses that the end of a line divides. They have no blanks.
#pragma once

#include <algorithm>
#include <string_view>

namespace web_address {

constexpr std::u16string_view kBlanks = u" \u00A0\r\n";

inline bool IsDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }
inline bool IsSmallLetter(char16_t unit) { return unit >= u'a' && unit <= u'z'; }
inline bool IsSign(char16_t unit) { return std::u16string_view(u"./:_=?&%#~").find(unit) != std::u16string_view::npos; }

/// True when the text begins like a part of an address: with signs between its letters, or digits, as words of a text
/// do not have.
inline bool BeginsWithPart(std::u16string_view text) {
  const auto belongs = [](char16_t unit) {
    return IsDigit(unit) || IsSmallLetter(unit) || IsSign(unit) || unit == u'-';
  };
  std::u16string_view part(text.begin(), std::ranges::find_if_not(text, belongs));
  while (!part.empty() && IsSign(part.back())) part.remove_suffix(1);
  return !part.empty() && !IsSign(part.front()) && std::ranges::any_of(part, IsSmallLetter) &&
         std::ranges::any_of(part, [](char16_t unit) { return IsDigit(unit) || IsSign(unit); });
}

/// True when the text in the next line is an address of its own, and not the rest of `word`, which may end in a sign
/// itself. Only an archive puts the address of another page behind its own.
inline bool IsNextAddress(std::u16string_view word, std::u16string_view text) {
  constexpr std::u16string_view kBegins[] = {u"http://", u"https://", u"www."};
  return (word.ends_with(u'/') || word.ends_with(u'.')) && !word.ends_with(u"://") &&
         word.find(u"archive") == word.npos &&
         std::ranges::any_of(kBegins, [&](std::u16string_view begin) { return text.starts_with(begin); });
}

}  // namespace web_address

/// True when the text in front of the end of a line ends in an address that the text behind it continues.
inline bool DividesWebAddress(std::u16string_view before, std::u16string_view behind) {
  const size_t blank = before.find_last_of(web_address::kBlanks);
  const std::u16string_view word = before.substr(blank == before.npos ? 0 : blank + 1);
  if (word.empty() || !web_address::IsSign(word.back())) return false;
  constexpr std::u16string_view kParts[] = {u"://", u"www.", u"doi.", u"doi:"};
  const bool isAddress =
      std::ranges::any_of(kParts, [&](std::u16string_view part) { return word.find(part) != word.npos; });
  // A full stop before a small letter ends no sentence.
  const bool goesOn = word.back() == u'.' && !behind.empty() && web_address::IsSmallLetter(behind.front());
  return isAddress && !web_address::IsNextAddress(word, behind) && (goesOn || web_address::BeginsWithPart(behind));
}
