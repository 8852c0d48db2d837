// Web addresses that the end of a line divides. They have no blanks.
#pragma once

#include <algorithm>
#include <string_view>

namespace web_address {

constexpr std::u16string_view kBlanks = u" \u00A0\r\n";

inline bool IsDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }
inline bool IsSmallLetter(char16_t unit) { return unit >= u'a' && unit <= u'z'; }
inline bool IsSign(char16_t unit) { return std::u16string_view(u"./:_=?&%#~").find(unit) != std::u16string_view::npos; }

/// It has signs between its letters, or digits, as words of a text have not.
inline bool BeginsWithPart(std::u16string_view text) {
  const auto belongs = [](char16_t unit) {
    return IsDigit(unit) || IsSmallLetter(unit) || IsSign(unit) || unit == u'-';
  };
  std::u16string_view part(text.begin(), std::ranges::find_if_not(text, belongs));
  while (!part.empty() && IsSign(part.back())) part.remove_suffix(1);
  return !part.empty() && !IsSign(part.front()) && std::ranges::any_of(part, IsSmallLetter) &&
         std::ranges::any_of(part, [](char16_t unit) { return IsDigit(unit) || IsSign(unit); });
}

}  // namespace web_address

/// True when the text in front of the end of a line ends in an address that the text behind it continues.
inline bool DividesWebAddress(std::u16string_view before, std::u16string_view behind) {
  const size_t blank = before.find_last_of(web_address::kBlanks);
  const std::u16string_view word = before.substr(blank == before.npos ? 0 : blank + 1);
  const bool isAddress = word.find(u"://") != word.npos || word.starts_with(u"www.") || word.starts_with(u"(www.");
  return isAddress && web_address::IsSign(word.back()) && web_address::BeginsWithPart(behind);
}
