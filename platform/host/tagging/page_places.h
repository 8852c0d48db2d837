// Where a page is read that has no place in the structure yet.
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/open_regions.h"

namespace host {

RegionPlace FindPagePlace(const QPD_StructTree& tree, int pageIndex);

}  // namespace host
