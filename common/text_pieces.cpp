/*
 * Splits texts by eating a view from the front, strips index brackets, trims through the host's
 * wide strings and compares ASCII letters without case.
 */
#include "common/text_pieces.h"

#include <algorithm>

#include "platform/interface/string_helpers.h"

namespace accessibility_plugin::CGeneralUtils {

std::vector<std::u16string> SplitText(std::u16string_view text, char16_t separator) {
  std::vector<std::u16string> pieces;
  while (!text.empty()) {
    // When no separator is left, find gives npos, which is clamped to the rest of the text. "a||b"
    // yields the lengths 1, 0 and 1, and the 0 adds no piece.
    const size_t length = std::min(text.find(separator), text.size());
    if (length > 0) pieces.emplace_back(text.substr(0, length));
    // The last piece has no separator behind it, and removing more than the view holds would be
    // undefined.
    text.remove_prefix(std::min(length + 1, text.size()));
  }
  return pieces;
}

std::vector<std::u16string> SplitAtEach(std::u16string_view text, std::u16string_view separator) {
  std::vector<std::u16string> pieces;
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size())) {
    pieces.emplace_back(text.substr(0, end));
  }
  if (!text.empty()) pieces.emplace_back(text);
  return pieces;
}

std::string TrimLeadingBrackets(std::string_view text) {
  return std::string(text.substr(std::min(text.find_first_not_of('['), text.size())));
}

std::string TrimTrailingBrackets(std::string_view text) {
  // A text of nothing but ']' gives npos, and npos + 1 wraps to 0, so the result is empty.
  return std::string(text.substr(0, text.find_last_not_of(']') + 1));
}

std::u16string Trim(const std::u16string& text) {
  const WideStringHolder trimmed(WideStringNewFromText(text.data(), static_cast<int>(text.size())));
  WideStringTrimSpaceRight(trimmed);
  WideStringTrimLeft(trimmed);
  return TextOf(trimmed);
}

bool EqualsNoCaseA(std::string_view a, std::string_view b) {
  const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; };
  return std::ranges::equal(a, b, {}, lower, lower);
}

}  // namespace accessibility_plugin::CGeneralUtils
