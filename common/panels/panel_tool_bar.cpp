/*
 * Builds the buttons of a panel on a Kivra tool bar and keeps their enabled state and icons in
 * step with what they can do now. The window is made with the first button. Item i of the bar and
 * entry i of buttons_ are the same button, so the two must grow together. Adding a button and
 * pointing at another one both end in Update, which asks the buttons' applies functions anew.
 */
#include "common/panels/panel_tool_bar.h"

#include <utility>

#include "common/theme/themed_bitmap.h"
#include "common/translation.h"

namespace accessibility_plugin {

namespace {

constexpr uint32_t kStyleWrapping = 512;
constexpr uint32_t kStyleFlat = 2048;

}  // namespace

void PanelToolBar::Create(Kivra::BaseGUIObject& panel) {
  panel_ = &panel;
  bar_.SetName(u"toolBar");
  if (!bar_.Create(&panel)) return;
  BringWindowToTop(bar_.GetPlatformHandle());
  bar_.SetStyle(kStyleWrapping, kStyleFlat);
  bar_.SetEventProcedure([this](Kivra::BaseGUIObject*, Kivra::Event* event) {
    if (event->type != Kivra::kMouseMove && event->type != Kivra::kMouseLeave) return false;
    const auto& mouse = static_cast<const Kivra::MouseEvent&>(*event);
    OnPointerAt({mouse.x, mouse.y});
    return false;
  });
}

void PanelToolBar::Add(Kivra::BaseGUIObject& panel, PanelButton button) {
  if (!panel_) Create(panel);
  const int index = bar_.AddItem({}, {}, button.action);
  bar_.SetItemWidth(index, button.width);
  bar_.SetItemToolTip(index, Translate(button.toolTip));
  // Comes after the calls that still read the button and before Update, which looks up buttons_
  // for each item of the bar.
  buttons_.push_back(std::move(button));
  Update();
}

void PanelToolBar::Update() {
  for (int i = 0; i < bar_.GetCount(); ++i) {
    const PanelButton& button = buttons_[i];
    const bool applies = !button.applies || button.applies();
    bar_.EnableItem(i, applies);
    bar_.SetItemImage(i, LoadThemedIcon(applies ? button.icon : button.greyIcon,
                                        {.highlighted = i == pointedAt_, .disabled = !applies}));
  }
  if (panel_) bar_.SetBackgroundColor(panel_->GetBackgroundColor());
}

void PanelToolBar::OnPointerAt(Kivra::Point point) {
  // Ends at -1 when no button contains the point, which is also the initial value of pointedAt_.
  int button = bar_.GetCount() - 1;
  while (button >= 0 && !bar_.GetItemRect(button).Contains(point)) --button;
  if (std::exchange(pointedAt_, button) != button) Update();
}

bool PanelToolBar::FocusLastButton() {
  if (!bar_.GetPlatformHandle()) return false;
  // Ends at -1 when no button is enabled; the bar gets the focus even then.
  int button = bar_.GetCount() - 1;
  while (button >= 0 && !bar_.IsItemEnabled(button)) --button;
  SetFocus(bar_.GetPlatformHandle());
  bar_.SetHotItem(button);
  return true;
}

}  // namespace accessibility_plugin
