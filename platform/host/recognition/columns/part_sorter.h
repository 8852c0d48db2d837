// Puts the parts of a page where they are read when they were painted out of turn.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"

namespace host {

/// Returns the parts, which go in the order of painting, in the order of reading. `objects` are the places of other
/// things, which stay where they are. Parts in one of the frames are read in one go.
std::vector<PagePart> SortParts(std::vector<PagePart> parts, std::vector<FloatRect> objects,
                                std::vector<FloatRect> frames, bool isRightToLeft);

}  // namespace host
