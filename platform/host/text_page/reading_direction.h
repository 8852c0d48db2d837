// Right-to-left text stands on the page as it looks; readers want it as it is read.
#pragma once

#include <string_view>
#include <vector>

namespace host {

/// True for letters of the right-to-left scripts.
bool IsRightToLeft(std::u16string_view text);

/// The texts of a line, given from left to right, in the order in which they are read: indexes into `texts`.
std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts);
/// The same for a line whose paragraph is known to run from the right, or from the left, whatever most of its text
/// does.
std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight);

}  // namespace host
