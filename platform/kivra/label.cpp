#include "platform/kivra/label.h"

namespace Kivra {

Label::~Label() = default;

void Label::SetText(const std::u16string& text, bool redraw) {
  text_ = text;
  if (redraw) Repaint();
}

std::u16string Label::GetShownText() const {
  const std::u16string dots = u"...";
  RECT client;
  if (!isTruncated_ || !GetClientRect(GetPlatformHandle(), &client)) return text_;
  if (GetWidthForText(text_) <= client.right) return text_;
  std::u16string shown;
  int room = client.right - GetWidthForText(dots);
  for (const char16_t unit : text_) {
    // A character of two units stays whole, since its second unit takes no room.
    room -= GetWidthForText({unit});
    if (room < 0) break;
    shown += unit;
  }
  return shown + dots;
}

}  // namespace Kivra
