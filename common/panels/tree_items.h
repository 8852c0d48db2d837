// Ways through the items of a tree view.
#pragma once

#include <functional>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace accessibility_plugin::CGeneralUtils {

/// Calls the visitor for the item and everything below it, parents before children. The visitor may make or delete the
/// children of the item that it gets. Does nothing for null.
void VisitTreeItems(const Kivra::TreeView& view, Kivra::TreeItem item,
                    const std::function<void(Kivra::TreeItem)>& visitor);

/// The item to select once the items in the list are deleted: the nearest sibling behind `item` that stays, else the
/// nearest in front of it, else its parent. An item in a deleted one goes with it. Ask before deleting. Null for an
/// empty list.
Kivra::TreeItem GetNextItemAfterDel(const Kivra::TreeView& view, const std::vector<Kivra::TreeItem>& deleted,
                                    Kivra::TreeItem item);

}  // namespace accessibility_plugin::CGeneralUtils
