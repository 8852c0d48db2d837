// The base of the panels whose tree is edited and unfolded with the keyboard.
#pragma once

#include "common/panels/tree_panel_view.h"

namespace accessibility_plugin {

class CGeneralCtrlPanelView : public CTreePanelView {
 public:
  using CTreePanelView::CTreePanelView;

  /// Expands the item; with `whole` also everything below it.
  void ExpandItemTree(Kivra::TreeItem item, bool whole);
  void CollapseItemTree(Kivra::TreeItem item, bool whole);

 protected:
  void OnKeyDown(const Kivra::KeyEvent& event) override;

  /// F2 edits the label of the current item where the document may be edited, '*' expands and '/' collapses everything
  /// below it. On the keypad, and where the asterisk has a key of its own, Shift does so to the whole tree.
  void HandleTreeKey(const Kivra::KeyEvent& event);
};

}  // namespace accessibility_plugin
