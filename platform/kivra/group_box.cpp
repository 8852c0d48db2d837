#include "platform/kivra/group_box.h"

namespace Kivra {

GroupBox::~GroupBox() = default;

void GroupBox::SetText(const std::u16string& text, bool redraw) {
  text_ = text;
  if (redraw) Repaint();
}

}  // namespace Kivra
