// How far the parts of a page reach to the sides: what stands anywhere below that is read behind them.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"

namespace host {

/// Sets the reach of each part. `objects` are the places of all else that stands on the page, and the text runs from
/// the left.
void FindReaches(const std::vector<FloatRect>& objects, std::vector<PagePart>* parts);

}  // namespace host
