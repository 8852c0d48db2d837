// Numbers at the begin of lines that count on from one line to another.
#pragma once

#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Running text can begin a line with a number, but hardly another one below it with the next number.
std::vector<bool> FindNumbered(const std::vector<LayoutLine>& lines);

/// True for a line that counts on under the same name: "§ 13" behind "§ 12".
bool CountsOn(const LayoutLine& line, const LayoutLine& next);

/// Sets `isListed` among the blocks of a page.
void FindListed(const std::vector<LayoutLine>& lines, std::vector<TextBlock>* blocks);

}  // namespace host
