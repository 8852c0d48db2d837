#include "platform/host/validation/texts.h"

#include <algorithm>

#include "platform/interface/control_characters.h"

namespace host {

namespace {

bool IsLetter(char16_t c) { return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z'); }
bool IsLetterOrDigit(char16_t c) { return IsLetter(c) || (c >= u'0' && c <= u'9'); }

/// True for a character for private use. In the last two planes the first half of a character tells it.
bool IsForPrivateUse(char16_t c) { return (c >= 0xE000 && c <= 0xF8FF) || (c >= 0xDB80 && c <= 0xDBFF); }
/// True for the byte-order mark, the sign for a lost character, and values that are no characters.
bool IsPlaceholder(char16_t c) { return c == 0xFEFF || c >= 0xFFF0; }

}  // namespace

bool IsUnicode(std::u16string_view character) {
  return !character.empty() && character.find_first_of(std::u16string_view(u"\0\uFEFF\uFFFE", 3)) == character.npos;
}

bool HasMeaning(std::u16string_view character) {
  return !character.empty() && std::ranges::none_of(character, [](char16_t c) {
    return IsControl(c) || IsForPrivateUse(c) || IsPlaceholder(c);
  });
}

std::u16string OnOneLine(std::u16string_view text) {
  std::u16string line;
  for (const char16_t unit : text) {
    const bool isBlank = unit < u' ' || IsSpace(unit);
    if (!isBlank)
      line += unit;
    else if (!line.empty() && line.back() != u' ')
      line += u' ';
  }
  if (line.ends_with(u' ')) line.pop_back();
  return line;
}

bool IsLanguage(std::u16string_view tag) {
  constexpr size_t kLongestPart = 8;
  for (bool isFirst = true;; isFirst = false) {
    const size_t end = std::min(tag.find(u'-'), tag.size());
    const std::u16string_view part = tag.substr(0, end);
    if (part.empty() || part.size() > kLongestPart) return false;
    if (!std::ranges::all_of(part, isFirst ? IsLetter : IsLetterOrDigit)) return false;
    if (end == tag.size()) return true;
    tag.remove_prefix(end + 1);
  }
}

}  // namespace host
