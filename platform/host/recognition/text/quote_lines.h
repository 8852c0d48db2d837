// Finds pulled quotes that are set in letters of several sizes: "Nobody asked THE RIVER where it wanted to go."
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Returns for each line the number of the quote that it is a part of; 0 for all others.
std::vector<int> FindQuotes(const std::vector<LayoutLine>& lines, const TextLook& body);

}  // namespace host
