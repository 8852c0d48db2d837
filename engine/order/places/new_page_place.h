// Where a page is read that the structure does not know yet, such as one that was put in later.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Returns the place between two blocks: behind what is read on the pages before, and in front of what is read on those
/// that follow. A text, list or table that runs over the page stays whole, and as little as possible is parted.
TagNodeInsertPos FindPlaceOfNewPage(const ITagTree::Node& root, int pageIndex);

}  // namespace lumarch
