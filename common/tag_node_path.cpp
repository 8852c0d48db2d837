/*
 * Leads from tag nodes to tree rows and from index paths to nodes, going down from the root.
 */
#include "common/tag_node_path.h"

#include "common/panels/tree_item_path.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"
#include "engine/tagtree/tree_position.h"

namespace accessibility_plugin {

using Node = std::shared_ptr<lumarch::ITagTreeNode>;

std::string GetTreeItemPath(const Node& node) { return TreeItemPathToString(lumarch::GetIndexPath(node)); }

Kivra::TreeItem FindViewItemOfNode(const Kivra::TreeView& view, const Node& node) {
  return ResolveTreeItemPath(view, GetTreeItemPath(node));
}

Node FindTagNodeByPath(lumarch::ITagTree& tree, const std::vector<int>& path) {
  Node node = tree.GetRoot();
  // The path 0, 2 leads to child 2 of the root's child 0. A missing child ends it with null, an
  // empty path answers the root.
  for (const int index : path)
    if (node) node = node->GetChild(index);
  return node;
}

}  // namespace accessibility_plugin
