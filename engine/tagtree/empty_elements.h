// Structure elements that hold no content.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// Deletes the elements without any content in and below the nodes, with the elements around them that hold nothing
/// else. Elements that stand for themselves stay, see `element_kinds.h`, and tables lose only whole rows, see
/// `row_spans.h`. For the root alone, a structure without any content goes as a whole. Records into the caller's undo
/// step. True when something was deleted.
bool RemoveEmptyElements(CTagTree& tree, ITagTree::Nodes nodes);

}  // namespace lumarch
