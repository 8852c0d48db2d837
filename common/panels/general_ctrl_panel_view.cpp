/*
 * Translates keys into unfolding, folding and label editing on the tree. `HandleTreeKey` picks the
 * starting item, the current one or the root, and the two item methods do the work there or on
 * everything below as well.
 */
#include "common/panels/general_ctrl_panel_view.h"

#include "common/dialogs/wait_cursor.h"
#include "common/panels/tree_items.h"

namespace accessibility_plugin {

void CGeneralCtrlPanelView::ExpandItemTree(Kivra::TreeItem item, bool whole) {
  if (!whole) return GetRows().Open(item);
  const WaitCursor wait;
  // Holds back updates of the view while many rows open.
  const UpdateLock lock(*this);
  CGeneralUtils::VisitTreeItems(GetTree(), item, [&](Kivra::TreeItem one) {
    if (GetTree().HasChildren(one)) GetRows().Open(one);
  });
}

void CGeneralCtrlPanelView::CollapseItemTree(Kivra::TreeItem item, bool whole) {
  const auto collapse = [&](Kivra::TreeItem one) { GetTree().ExpandItem(one, false); };
  whole ? CGeneralUtils::VisitTreeItems(GetTree(), item, collapse) : collapse(item);
}

void CGeneralCtrlPanelView::OnKeyDown(const Kivra::KeyEvent& event) {
  // The shortcuts run first, and the base class then gets the same key in any case.
  HandleTreeKey(event);
  CTreePanelView::OnKeyDown(event);
}

void CGeneralCtrlPanelView::HandleTreeKey(const Kivra::KeyEvent& event) {
  const Kivra::TreeItem current = GetTree().GetCurrentItem();
  if (!current) return;
  const bool withShift = event.modifier & Kivra::kModifierShift;
  switch (event.key) {
    case Kivra::kKeyF2:
      if (CanEdit()) GetTree().EditLabel(current);
      break;
    case Kivra::kKeyPadSlash:
      CollapseItemTree(withShift ? GetTree().GetRootItem() : current, true);
      break;
    case Kivra::kKeySlash:
      // Shift with this key does nothing, unlike on the keypad, where it folds from the root.
      if (!withShift) CollapseItemTree(current, true);
      break;
    case Kivra::kKeyPadAsterisk:
    case Kivra::kKeyAsterisk:
      ExpandItemTree(withShift ? GetTree().GetRootItem() : current, true);
      break;
    case Kivra::kKey8:
      // Shift is needed here to type the asterisk, so it cannot also ask for the whole tree;
      // unfolding starts at the current item.
      if (withShift) ExpandItemTree(current, true);
      break;
    default:
      break;
  }
}

}  // namespace accessibility_plugin
