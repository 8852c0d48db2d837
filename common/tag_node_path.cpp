#include "common/tag_node_path.h"

#include <algorithm>

#include "common/tree_item_path.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"

namespace accessibility_plugin {

namespace {

using lumarch::ITagTreeNode;
using Node = std::shared_ptr<ITagTreeNode>;

Node AsTagNode(const std::shared_ptr<lumarch::IPDFTreeNode>& node) {
  return std::dynamic_pointer_cast<ITagTreeNode>(node);
}

/// After a tree was read anew there are two objects for one element.
bool AreSamePlace(const Node& a, const Node& b) {
  return a == b ||
         (a->GetKind() == kStructElement && b->GetKind() == kStructElement && a->GetNodeDict() == b->GetNodeDict());
}

/// -1 for a node that its parent does not know.
int GetNodeIndex(const Node& parent, const Node& node) {
  int index = 0;
  for (Node child = AsTagNode(parent->GetFirstChild()); child; child = AsTagNode(child->GetNextSibling())) {
    if (AreSamePlace(child, node)) return index;
    ++index;
  }
  return -1;
}

Node GetChildNodeAt(const Node& parent, int index) {
  Node child = AsTagNode(parent->GetFirstChild());
  for (; child && index > 0; --index) child = AsTagNode(child->GetNextSibling());
  return child;
}

}  // namespace

std::string GetTreeItemPath(const Node& node) {
  std::vector<int> path;
  Node child = node;
  while (const Node parent = child ? AsTagNode(child->GetParent()) : nullptr) {
    const int index = GetNodeIndex(parent, child);
    if (index < 0) return {};
    path.push_back(index);
    child = parent;
  }
  std::ranges::reverse(path);
  return TreeItemPathToString(path);
}

Kivra::TreeItem FindViewItemOfNode(const Kivra::TreeView& view, const Node& node) {
  return ResolveTreeItemPath(view, GetTreeItemPath(node));
}

Node FindTagNodeByPath(lumarch::ITagTree& tree, const std::vector<int>& path) {
  Node node = tree.GetRoot();
  for (const int index : path) {
    if (!node) break;
    node = GetChildNodeAt(node, index);
  }
  return node;
}

}  // namespace accessibility_plugin
