// Leads from the nodes of a structure tree to the items of the tree view that shows it, and back. Both trees have the
// same shape, so the paths of `tree_item_path.h` name places in either.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace lumarch {
class ITagTree;
class ITagTreeNode;
}  // namespace lumarch

namespace accessibility_plugin {

/// The key of the node; empty for null, for the root, and for a node that was taken out of its tree.
std::string GetTreeItemPath(const std::shared_ptr<lumarch::ITagTreeNode>& node);

/// The node's item. Null when the view does not show the node yet, and for the root.
Kivra::TreeItem FindViewItemOfNode(const Kivra::TreeView& view, const std::shared_ptr<lumarch::ITagTreeNode>& node);

/// The node at the path, which is the root for an empty path. Empty when the path leads nowhere.
std::shared_ptr<lumarch::ITagTreeNode> FindTagNodeByPath(lumarch::ITagTree& tree, const std::vector<int>& path);

}  // namespace accessibility_plugin
