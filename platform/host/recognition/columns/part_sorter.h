// Puts the parts of a page where they are read when they were painted out of turn.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"

namespace host {

/// The parts go in the order of painting. `objects` are the places of others, which stay where they are. What stands in
/// one of the frames is read in one go.
std::vector<PagePart> SortParts(std::vector<PagePart> parts, std::vector<FloatRect> objects,
                                std::vector<FloatRect> frames, bool isRightToLeft);

}  // namespace host
