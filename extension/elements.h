// Small steps in a structure tree that the services for other plug-ins share.
#pragma once

#include <string>

#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"

namespace accessibility_plugin {

using TagNode = lumarch::ITagTree::Node;
using TagNodes = lumarch::ITagTree::Nodes;

inline TagNodes GetKids(lumarch::ITagTreeNode& node) {
  TagNodes kids;
  for (int i = 0; const TagNode kid = node.GetChild(i); ++i) kids.push_back(kid);
  return kids;
}

/// A new element behind the last kid of the parent; empty when it cannot be made.
inline TagNode AppendElement(lumarch::ITagTree& tree, const TagNode& parent, const std::u16string& type) {
  return tree.CreateNode({{parent, parent->GetLastChild()}, u"", type});
}

/// The node or the nearest one above it that is accepted; empty when none is.
template <typename Accepts>
TagNode FindAtOrAbove(TagNode node, Accepts accepts) {
  while (node && !accepts(*node)) node = node->GetParentNode();
  return node;
}

}  // namespace accessibility_plugin
