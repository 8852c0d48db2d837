// Right-to-left text stands on the page as it looks; readers want it as it is read.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/content/text_object.h"

namespace host {

/// True for letters of the right-to-left scripts.
bool IsRightToLeft(std::u16string_view text);
bool HasLettersFromRight(const TextObject& text);
/// How much of the letters are such ones, from 0 to 1.
double ShareFromRight(std::u16string_view text);
/// True for the marks on Hebrew and Arabic letters.
bool IsVowelSign(std::u16string_view text);

/// Whether a line runs from the right, whose texts are given from left to right. The stop behind its last word says so,
/// whatever its letters are; where there is none, `isLikely` does.
bool RunsFromRight(const std::vector<std::u16string_view>& texts, bool isLikely);

/// The texts of a line, given from left to right, in the order in which they are read: indexes into `texts`. Letters or
/// words, with their blanks as texts of their own; a tab stands between columns. The paragraph runs from the right, or
/// from the left, whatever most of the line does.
std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight);

}  // namespace host
