// Where a page is read that has no place in the structure yet.
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/open_regions.h"

namespace host {

/// The place for the page: between two blocks, behind what is read on the pages before it and before what is read on
/// those that follow. When a text, a list or a table runs over the page, it is the place that parts the fewest things.
RegionPlace FindPagePlace(const QPD_StructTree& tree, int pageIndex);

}  // namespace host
