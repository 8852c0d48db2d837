// Sets of pages as people write them with numbers: "1-3,5".
//
// Pages are numbered from 1 in the text and from 0 in lists of pages.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace accessibility_plugin {

/// The page numbers that a field takes.
struct PageBounds {
  int minimum = 0;
  int maximum = 99999;
};

inline bool IsDigit(char16_t c) { return c >= u'0' && c <= u'9'; }

/// The value of a text of digits; INT_MAX for a greater one.
int ValueOfDigits(std::u16string_view digits);

/// Adds the pages that are not in the list yet, in the order of the text. A piece that names no pages adds none; of a
/// number only five digits count. Ranges end at `maximum`; a single page may lie behind it.
void AddPagesFromText(std::u16string_view text, std::vector<int>& pages, int maximum = 99999);

/// True for a sound text: numbers and rising ranges with commas between them, and perhaps one at the end. The empty
/// text is sound, too.
bool ValidateNumberText(std::u16string_view text);

/// The text with every number that lies outside the bounds replaced by the bound. When there is one, a comma at the end
/// goes too.
std::u16string BringNumbersWithin(std::u16string_view text, const PageBounds& bounds);

/// Does the same for the number at the caret alone.
std::u16string BringNumberWithin(std::u16string_view text, int caret, const PageBounds& bounds);

/// True when only zeros stand between the caret and the beginning of its number.
bool IsBehindLeadingZeros(std::u16string_view text, int caret);

}  // namespace accessibility_plugin
