#include "platform/kivra/check_box.h"

namespace Kivra {

CheckBox::~CheckBox() = default;

void CheckBox::SetCheck(int check, bool redraw) {
  check_ = check != 0;
  if (redraw) Repaint();
}

}  // namespace Kivra
