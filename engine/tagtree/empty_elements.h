// Structure elements that hold no content.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// Deletes the elements without any content in and below the nodes, each from as high up as nothing is lost. Those that
/// stand for themselves stay, see `element_kinds.h`. Of a table only whole rows go, see `row_spans.h`. With the root,
/// a structure without any content goes as a whole. Records into the caller's undo step. True when something was
/// deleted.
bool RemoveEmptyElements(CTagTree& tree, ITagTree::Nodes nodes);

}  // namespace lumarch
