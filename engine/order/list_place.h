// Where content belongs that is read beside the items of a list.
#pragma once

#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Captions go with their pictures.
enum class ListNeighbour { kText, kHeading, kPicture };

/// For a new element of these objects, in that box, at a place behind what is read before it. What looks like an item
/// gets one of its own in the list that it stands in line with. A paragraph of its own below the label of the last item
/// is no part of that and stands behind the list, and so do a picture and what stands in the next column. A heading
/// parts the list.
TagNodeInsertPos FindPlaceInList(CTagTree& tree, const TagNodeInsertPos& place,
                                 const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                 ListNeighbour kind);

/// For a text that was one with others by mistake: what looks like an item behind the last one of a list, or behind
/// what else an item holds, is the next one.
TagNodeInsertPos FindPlaceBehindItem(CTagTree& tree, const TagNodeInsertPos& place,
                                     const std::vector<PageObjectLocation>& objects, const FloatRect& box);

/// A picture that is heard behind a list, or behind others there, though it stands between two of the items, which may
/// be on different pages, goes into the upper one with its caption. So does a caption that is tagged by itself, once
/// its picture is there.
void PutBetweenItems(CTagTree& tree, int pageIndex, const ITagTree::Node& picture);

}  // namespace lumarch
