#include "common/panels/general_ctrl_panel_view.h"

#include "common/panels/tree_items.h"

namespace accessibility_plugin {

namespace {

void Unfold(const std::shared_ptr<Kivra::TreeView>& tree, Kivra::TreeItem item, bool whole, bool expand) {
  if (!tree) return;
  const auto unfold = [&](Kivra::TreeItem one) { tree->ExpandItem(one, expand); };
  whole ? CGeneralUtils::VisitTreeItems(*tree, item, unfold) : unfold(item);
}

}  // namespace

void CGeneralCtrlPanelView::ExpandItemTree(Kivra::TreeItem item, bool whole) {
  Unfold(GetTreeView(), item, whole, true);
}

void CGeneralCtrlPanelView::CollapseItemTree(Kivra::TreeItem item, bool whole) {
  Unfold(GetTreeView(), item, whole, false);
}

void CGeneralCtrlPanelView::ExpandAll(Kivra::TreeItem item) {
  if (notify) notify({PanelNotification::kExpandingTree, item});
  ExpandItemTree(item, true);
}

void CGeneralCtrlPanelView::HandleTreeKey(const Kivra::KeyEvent& event) {
  const auto tree = GetTreeView();
  const Kivra::TreeItem current = tree ? tree->GetCurrentItem() : nullptr;
  if (!current) return;
  const bool withShift = event.modifier & Kivra::kModifierShift;
  switch (event.key) {
    case Kivra::kKeyF2:
      tree->EditLabel(current);
      break;
    case Kivra::kKeyPadSlash:
      CollapseItemTree(withShift ? tree->GetRootItem() : current, true);
      break;
    case Kivra::kKeySlash:
      if (!withShift) CollapseItemTree(current, true);
      break;
    case Kivra::kKeyPadAsterisk:
    case Kivra::kKeyAsterisk:
      ExpandAll(withShift ? tree->GetRootItem() : current);
      break;
    case Kivra::kKey8:
      if (withShift) ExpandAll(current);
      break;
    default:
      break;
  }
}

}  // namespace accessibility_plugin
