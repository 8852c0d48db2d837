// The row of buttons above a panel's tree.
#pragma once

#include <functional>
#include <vector>

#include "platform/kivra/tool_bar.h"

namespace accessibility_plugin {

struct PanelButton {
  /// The names of the icon in the host's skins.
  const char16_t* icon;
  const char16_t* greyIcon;
  /// The translation key of the tool tip.
  const char16_t* toolTip;
  std::function<void()> action;
  /// Tells whether the button can be used now; a button that cannot is grey and disabled. Without a function it always
  /// can.
  std::function<bool()> applies = nullptr;
  int width = 24;
};

/// The tool bar stands first in the panel's tab order. The button under the pointer is highlighted.
class PanelToolBar {
 public:
  /// Adds a button. The first one makes the bar's window in the panel.
  void Add(Kivra::BaseGUIObject& panel, PanelButton button);
  /// Enables the buttons that apply now, and gives them the icons of the theme.
  void Update();
  /// Puts the focus on the last button that applies. False without a bar.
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
