// Right-to-left text stands on the page as it looks; readers want it as it is read.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/content/text_object.h"

namespace host {

/// True for letters of the right-to-left scripts.
bool IsRightToLeft(std::u16string_view text);
bool HasLettersFromRight(const TextObject& text);
/// Returns the share of right-to-left letters among all letters, from 0 to 1.
double ShareFromRight(std::u16string_view text);
/// True for the marks on Hebrew and Arabic letters.
bool IsVowelSign(std::u16string_view text);

/// True when the line runs from the right. Its texts are given from left to right. The stop behind the last word of the
/// line tells this, whatever its letters are; without a stop, `isLikely` decides.
bool RunsFromRight(const std::vector<std::u16string_view>& texts, bool isLikely);

/// Returns the reading order of a line's texts, which are given from left to right, as indexes into `texts`. These are
/// letters or words, with their blanks as texts of their own; a tab stands between columns. `isFromRight` says how the
/// paragraph runs, whatever most of the line does.
std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight);

}  // namespace host
