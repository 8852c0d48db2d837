#include "platform/kivra/button.h"

namespace Kivra {

Button::~Button() = default;

void Button::SetText(const std::u16string& text, bool redraw) {
  text_ = text;
  if (!text.empty()) spokenText_ = text;
  if (redraw) Repaint();
}

void Button::SetCheck(int, bool) {}

void Button::Click() {
  if (!IsEnabled()) return;
  const Lifeline lifeline(*this);
  SetCheck(CheckAfterClick());
  clicked.Emit();
}

bool Button::OnEvent(Event& event) {
  switch (event.type) {
    case kMousePress:
      SetFocus(GetPlatformHandle());
      return true;
    case kMouseRelease:
      Click();
      return true;
    case kKeyPress: {
      const Key key = static_cast<const KeyEvent&>(event).key;
      if (key != kKeySpace && (key != kKeyReturn || !WantsReturn())) return false;
      Click();
      return true;
    }
  }
  return false;
}

}  // namespace Kivra
