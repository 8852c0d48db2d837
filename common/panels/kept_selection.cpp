/*
 * Restores a selection that is lost while the object lives: the constructor notes the path of the
 * selected item as child indices, and the destructor follows it from the root.
 */
#include "common/panels/kept_selection.h"

#include "common/panels/tree_item_path.h"

namespace accessibility_plugin {

KeptSelection::KeptSelection(CTreePanelView& view)
    : view_(view),
      lock_(view),
      hadSelection_(view.GetTree().GetSelectedCount() > 0),
      path_(TreeItemPathFromString(GetViewItemPath(view.GetTree(), view.GetTree().GetSelectedItem()))) {}

KeptSelection::~KeptSelection() {
  if (!hadSelection_ || view_.GetTree().GetSelectedCount() > 0 || !view_.GetDocument()) return;
  Kivra::TreeItem item = view_.GetTree().GetRootItem();
  for (const size_t index : path_) {
    view_.GetRows().Open(item);
    const TreeItems children = view_.GetRows().GetChildren(item);
    // Stops at the deepest item still found: for path 0, 4 with three children left, the parent is
    // selected.
    if (index >= children.size()) break;
    item = children[index];
  }
  view_.Select({item}, SelectionCause::kRowsGone);
}

}  // namespace accessibility_plugin
