#include "platform/kivra/edit.h"

#include <algorithm>

namespace Kivra {

Edit::~Edit() = default;

void Edit::SetText(const std::u16string& text, bool redraw) {
  const std::u16string before = GetText();
  field_.SetText(text);
  if (redraw) Repaint();
  if (text != before) textChanged.Emit(before, std::u16string(text));
}

bool Edit::OnEvent(Event& event) {
  if (event.type == kMousePress) SetFocus(GetPlatformHandle());
  return event.type == kKeyPress && OnKey(static_cast<const KeyEvent&>(event));
}

bool Edit::OnKey(const KeyEvent& event) {
  const std::u16string before = GetText();
  const std::u16string typed =
      event.key == kKeyReturn && WantsReturn() ? std::u16string(u"\n") : TextField::Typed(event);
  if (isReadOnly_ && (!typed.empty() || event.key == kKeyBackspace || event.key == kKeyDelete)) return true;
  if (!typed.empty()) Type(typed);
  const bool isTaken = !typed.empty() || field_.Press(event);
  if (GetText() != before) textChanged.Emit(before, std::u16string(GetText()));
  return isTaken;
}

void Edit::Type(const std::u16string& typed) {
  const bool isDigit = std::all_of(typed.begin(), typed.end(), [](char16_t c) { return c >= u'0' && c <= u'9'; });
  const bool wantsDigits = GetWindowLongW(GetPlatformHandle(), GWL_STYLE) & ES_NUMBER;
  const size_t length = GetText().size() - field_.GetSelectionLength() + typed.size();
  if ((!wantsDigits || isDigit) && length <= static_cast<size_t>(maxLength_)) field_.Insert(typed);
}

}  // namespace Kivra
