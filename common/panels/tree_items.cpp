/*
 * Walks a tree view without recursion, and picks the item that can take over the selection after a
 * deletion.
 */
#include "common/panels/tree_items.h"

#include <unordered_set>

namespace accessibility_plugin::CGeneralUtils {

using Kivra::TreeItem;

void VisitTreeItems(const Kivra::TreeView& view, TreeItem item, const std::function<void(TreeItem)>& visitor) {
  const TreeItem top = item;
  while (item) {
    visitor(item);
    // The child is asked for after the visit, so children that the visitor has just made are
    // visited too.
    if (const TreeItem child = view.GetChildItem(item)) {
      item = child;
      continue;
    }
    while (item && item != top && !view.GetNextItem(item)) item = view.GetParentItem(item);
    // The climb above ends at the top item at the latest, so the siblings of that item are not
    // visited.
    item = item == top ? nullptr : view.GetNextItem(item);
  }
}

TreeItem GetNextItemAfterDel(const Kivra::TreeView& view, const std::vector<TreeItem>& deleted, TreeItem item) {
  if (deleted.empty() || !item) return nullptr;
  const std::unordered_set<TreeItem> gone(deleted.begin(), deleted.end());
  // What lies in a deleted item goes with it.
  for (TreeItem outer = item; outer; outer = view.GetParentItem(outer)) {
    // The loop goes on up to the root, so the outermost deleted item wins and the search starts
    // beside it.
    if (gone.contains(outer)) item = outer;
  }
  TreeItem next = view.GetNextItem(item);
  while (next && gone.contains(next)) next = view.GetNextItem(next);
  if (next) return next;
  TreeItem previous = view.GetPreviousItem(item);
  while (previous && gone.contains(previous)) previous = view.GetPreviousItem(previous);
  return previous ? previous : view.GetParentItem(item);
}

}  // namespace accessibility_plugin::CGeneralUtils
