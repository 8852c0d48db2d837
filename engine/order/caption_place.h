// Where a picture or its caption belongs while the other one is in the structure.
#pragma once

#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// What stands right below a picture without a caption, and is no wider, may be that. Without a parent for other texts.
TagNodeInsertPos FindPlaceBelowPicture(CTagTree& tree, int pageIndex, const PageObjectLocation& text);

/// For a picture in that box, which is not in the structure: beside the caption that stands right below or above it and
/// has no other picture. Without a parent when there is none.
TagNodeInsertPos FindPlaceBesideCaption(CTagTree& tree, QPD_Page* page, int pageIndex, const FloatRect& picture);

}  // namespace lumarch
