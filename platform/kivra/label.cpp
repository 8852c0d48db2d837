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
  std::u16string shown = text_;
  while (!shown.empty() && GetWidthForText(shown + dots) > client.right) {
    shown.pop_back();
    // Not half a character.
    if (!shown.empty() && shown.back() >= 0xD800 && shown.back() < 0xDC00) shown.pop_back();
  }
  return shown + dots;
}

}  // namespace Kivra
