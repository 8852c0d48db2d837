// Names places in a tree view by the child indices that lead to them, so that a place is found again in a rebuilt tree.
#pragma once

#include <string>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

/// Each index as its number of digits followed by the digits. Such keys, compared as bytes, are in the order of the
/// tree.
std::string TreeItemPathToString(const std::vector<int>& path);

/// The key of the item, counted below the root item, which has the empty key itself.
std::string GetViewItemPath(const Kivra::TreeView& view, Kivra::TreeItem item);

}  // namespace accessibility_plugin
