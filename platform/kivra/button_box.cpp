#include "platform/kivra/button_box.h"

namespace Kivra {

ButtonBox::~ButtonBox() = default;

std::shared_ptr<Button> ButtonBox::GetButton(uint32_t standardButton) const {
  const auto found = buttons_.find(standardButton);
  return found == buttons_.end() ? nullptr : found->second;
}

void ButtonBox::Enable(bool enabled, bool redraw) {
  BaseGUIObject::Enable(enabled, redraw);
  for (const auto& [standardButton, button] : buttons_) button->Enable(enabled, redraw);
}

}  // namespace Kivra
