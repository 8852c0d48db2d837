// Finds what was painted out of turn, such as a box beside the text.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"

namespace host {

/// Tells for each part whether it was painted out of turn. The parts go in the order of painting, and know their
/// reaches.
std::vector<bool> FindMisplaced(const std::vector<PagePart>& parts);

}  // namespace host
