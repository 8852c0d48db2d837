// Where nodes stand in the whole document.
#pragma once

#include <vector>

#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The indexes on the way down from the root. What comes first in the document is the smaller one.
using DocumentPlace = std::vector<int>;
DocumentPlace GetDocumentPlace(const ITagTree::Node& node);

/// A place for new structure at the top of a page: in front of what is read first there, outside of tables, lists of
/// contents and the like. What begins on an earlier page stays in front; on a page without structure that is the last
/// of the nearest page that has any.
TagNodeInsertPos FindTopOfPage(CTagTree& tree, int pageIndex);

inline ITagTree::Node GetParent(const ITagTree::Node& node) {
  return std::static_pointer_cast<ITagTreeNode>(node->GetParent());
}

}  // namespace lumarch
