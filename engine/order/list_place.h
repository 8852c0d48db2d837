// Where content belongs that is read beside the items of a list.
#pragma once

#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// For a new text of these objects, in that box, at a place behind what is read before it. What looks like an item gets
/// one of its own in the list that it stands in line with. A text below the label of an item is no part of that item
/// either, and stands behind the list when it begins elsewhere than the last one.
TagNodeInsertPos FindPlaceInList(CTagTree& tree, const TagNodeInsertPos& place,
                                 const std::vector<PageObjectLocation>& objects, const FloatRect& box);

}  // namespace lumarch
