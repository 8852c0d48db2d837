// Names places in a tree view by the child indices that lead to them, so that a place is found again in a rebuilt tree.
//
// A path holds the indices from the root item down; the root item itself has the empty path. A key is the path as text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

/// The path as a key. Each index is the number of its digits followed by the digits: 0, 12, 3 is "1021213". Compared as
/// bytes, such keys are in the order of the tree.
std::string TreeItemPathToString(const std::vector<int>& path);
/// The path of a key. From a broken key, what stands before the fault.
std::vector<int> TreeItemPathFromString(std::string_view key);

/// The key of the item; empty for null.
std::string GetViewItemPath(const Kivra::TreeView& view, Kivra::TreeItem item);
/// The item of the key. Null when there is no such item, and for the empty key.
Kivra::TreeItem ResolveTreeItemPath(const Kivra::TreeView& view, std::string_view key);

}  // namespace accessibility_plugin
