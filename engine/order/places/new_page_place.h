// Where a page is read that the structure does not know yet.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

TagNodeInsertPos FindPlaceOfNewPage(const ITagTree::Node& root, int pageIndex);

}  // namespace lumarch
