// Where content belongs that is read behind an item of a list.
#pragma once

#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// For a new text in that box at a place behind what is read before it. Below the label of an item it is no part of
/// that item: it gets one of its own, or stands behind the list when it begins elsewhere than the last item. Beside the
/// labels it stays in the item.
TagNodeInsertPos LeaveItemBefore(CTagTree& tree, const TagNodeInsertPos& place, int pageIndex, const FloatRect& box);

}  // namespace lumarch
