// The base of the panels whose tree is edited and unfolded with the keyboard.
#pragma once

#include <cstdint>
#include <functional>

#include "common/panels/general_panel_view.h"

namespace accessibility_plugin {

/// What a panel tells its owner. The derived panels have further codes, and say what `data` is for each.
struct PanelNotification {
  /// Everything below the item is about to be expanded; its children can still be made.
  static constexpr uint32_t kExpandingTree = 13;

  uint32_t code;
  Kivra::TreeItem item;
  void* data = nullptr;
};

class CGeneralCtrlPanelView : public CGeneralPanelView {
 public:
  using CGeneralPanelView::CGeneralPanelView;

  std::function<void(const PanelNotification&)> notify;

  /// `whole`: with everything below the item.
  void ExpandItemTree(Kivra::TreeItem item, bool whole);
  void CollapseItemTree(Kivra::TreeItem item, bool whole);

 protected:
  void OnKeyDown(const Kivra::KeyEvent& event) override { HandleTreeKey(event); }

  /// F2 edits the label of the current item, '*' expands and '/' collapses everything below it. On the keypad, and
  /// where the asterisk has a key of its own, Shift does so to the whole tree.
  void HandleTreeKey(const Kivra::KeyEvent& event);

 private:
  void ExpandAll(Kivra::TreeItem item);
};

}  // namespace accessibility_plugin
