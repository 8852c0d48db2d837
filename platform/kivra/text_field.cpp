/*
 * Edits a UTF-16 text through a single selection whose end is the caret. Press handles the keys
 * that erase, move, select or copy, while the text a key types comes from Typed and goes in
 * through Insert. Both paths change the text by way of Erase, which also collapses the selection.
 * The setters and edits keep 0 <= start_ <= end_ <= Length().
 */
#include "platform/kivra/text_field.h"

#include <algorithm>

#include "platform/text/text.h"

namespace Kivra {

std::u16string& TextField::Clipboard() {
  static std::u16string clipboard;
  return clipboard;
}

void TextField::SetText(const std::u16string& text) {
  text_ = text;
  start_ = end_ = 0;
}

void TextField::SetSel(int start, int end) {
  // The start is clamped first because it is the lower bound for the end. In a text of 5 units,
  // (3, 1) gives 3..3 and (2, -1) gives 2..5.
  start_ = std::clamp(start, 0, Length());
  end_ = end < 0 ? Length() : std::clamp(end, start_, Length());
}

std::u16string TextField::Typed(const KeyEvent& event) {
  // Pasting arrives here and not in Press, which returns false for Control and V.
  if (event.modifier & kModifierControl) return event.key == kKeyV ? Clipboard() : std::u16string();
  const bool isControlCharacter = event.text.size() == 1 && (event.text[0] < u' ' || event.text[0] == 0x7F);
  return isControlCharacter ? std::u16string() : event.text;
}

void TextField::Insert(const std::u16string& typed) {
  Erase(start_, end_);
  // Erase has left both ends at the gap, so the text goes in there and the caret lands behind it.
  text_.insert(end_, typed);
  start_ = end_ += static_cast<int>(typed.size());
}

bool TextField::Press(const KeyEvent& event) {
  if (event.modifier & kModifierControl) return PressWithControl(event.key);
  const bool isSelecting = event.modifier & kModifierShift;
  const auto move = [&](int position) { SetSel(isSelecting ? std::min(start_, position) : position, position); };
  switch (event.key) {
    case kKeyBackspace:
      start_ == end_ ? Erase(Before(end_), end_) : Erase(start_, end_);
      return true;
    case kKeyDelete:
      start_ == end_ ? Erase(end_, After(end_)) : Erase(start_, end_);
      return true;
    case kKeyLeft:
      move(Before(end_));
      return true;
    case kKeyRight:
      move(After(end_));
      return true;
    case kKeyHome:
      move(0);
      return true;
    case kKeyEnd:
      move(Length());
      return true;
    default:
      return false;
  }
}

bool TextField::PressWithControl(Key key) {
  switch (key) {
    case kKeyA:
      SetSel(0, -1);
      return true;
    case kKeyC:
    case kKeyX:
      // An empty selection leaves the clipboard as it was.
      if (start_ < end_) Clipboard() = text_.substr(start_, end_ - start_);
      if (key == kKeyX) Erase(start_, end_);
      return true;
    default:
      return false;
  }
}

int TextField::Before(int position) const {
  if (position == 0) return 0;
  // The low half in front of the caret tells that two units must be stepped over. With "a" and
  // then a pair, Before(3) is 1 and After(1) is 3.
  const bool isPair = position > 1 && text::IsLowSurrogate(text_[position - 1]);
  return position - (isPair ? 2 : 1);
}

int TextField::After(int position) const {
  if (position == Length()) return position;
  const bool isPair = position + 1 < Length() && text::IsHighSurrogate(text_[position]);
  return position + (isPair ? 2 : 1);
}

void TextField::Erase(int from, int to) {
  text_.erase(from, to - from);
  start_ = end_ = from;
}

}  // namespace Kivra
