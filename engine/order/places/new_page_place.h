// Where a page is read that the structure does not know yet, such as one that was put in later.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Between two blocks, behind what is read on the pages before it and in front of what is read on those that follow.
/// Where a text, a list or a table runs over the page, that stays whole, and the fewest things are parted.
TagNodeInsertPos FindPlaceOfNewPage(const ITagTree::Node& root, int pageIndex);

}  // namespace lumarch
