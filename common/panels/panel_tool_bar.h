// The row of buttons above a panel's tree.
#pragma once

#include <functional>
#include <vector>

#include "platform/kivra/tool_bar.h"

namespace accessibility_plugin {

struct PanelButton {
  /// Skin names.
  const char16_t* icon;
  const char16_t* greyIcon;
  /// A translation key.
  const char16_t* toolTip;
  std::function<void()> action;
  /// Without it the button always applies. One that does not is grey and disabled.
  std::function<bool()> applies = nullptr;
  int width = 24;
};

/// Stands first in the panel's tab order. The button under the pointer is highlighted.
class PanelToolBar {
 public:
  /// The first button makes the bar's window in the panel.
  void Add(Kivra::BaseGUIObject& panel, PanelButton button);
  /// Asks the buttons whether they apply, and gives them the icons of the theme.
  void Update();
  /// Takes the focus, with the last button that applies. False without a bar.
  bool FocusLastButton();

  Kivra::ToolBar& GetControl() { return bar_; }

 private:
  void Create(Kivra::BaseGUIObject& panel);
  void OnPointerAt(Kivra::Point point);

  Kivra::ToolBar bar_;
  Kivra::BaseGUIObject* panel_ = nullptr;
  std::vector<PanelButton> buttons_;
  int pointedAt_ = -1;
};

}  // namespace accessibility_plugin
