// Right-to-left text stands on the page as it looks; readers want it as it is read.
#pragma once

#include <string_view>
#include <vector>

namespace host {

/// True for letters of the right-to-left scripts.
bool IsRightToLeft(std::u16string_view text);
/// True when at least half of the letters are such ones.
bool IsMostlyRightToLeft(std::u16string_view text);
/// True for the signs on Hebrew and Arabic letters.
bool IsVowelSign(std::u16string_view text);

/// The texts of a line, given from left to right, in the order in which they are read: indexes into `texts`. Letters or
/// words, with their blanks as texts of their own; a tab stands between columns. The paragraph runs from the right, or
/// from the left, whatever most of the line does.
std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight);

}  // namespace host
