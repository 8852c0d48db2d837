#include "platform/kivra/combo_box.h"

#include <algorithm>
#include <utility>

namespace Kivra {

ComboBox::~ComboBox() = default;

int ComboBox::AddItem(const std::u16string& text, any data) {
  items_.push_back({text, std::move(data)});
  return GetCount() - 1;
}

void ComboBox::RemoveAllItems() {
  items_.clear();
  current_ = marked_ = -1;
}

std::u16string ComboBox::GetItemText(int index) const {
  return index >= 0 && index < GetCount() ? items_[index].text : std::u16string();
}

any ComboBox::GetItemData(int index) const { return index >= 0 && index < GetCount() ? items_[index].data : any(); }

void ComboBox::SetCurrentIndex(int index) {
  if (index < GetCount()) Select(std::max(index, -1));
}

void ComboBox::SetText(const std::u16string& text) {
  if (isEditable_) {
    current_ = -1;
    return ChangeText(text);
  }
  const auto entry = std::find_if(items_.begin(), items_.end(), [&](const Item& item) { return item.text == text; });
  if (entry != items_.end()) SetCurrentIndex(static_cast<int>(entry - items_.begin()));
}

void ComboBox::Select(int index) {
  const bool isOtherEntry = std::exchange(current_, index) != index;
  const Lifeline lifeline(*this);
  ChangeText(GetItemText(index));
  if (isOtherEntry && lifeline.Holds()) selectionChanged.Emit(index);
}

void ComboBox::ChangeText(const std::u16string& text) {
  const std::u16string before = GetText();
  if (text == before) return;
  field_.SetText(text);
  textChanged.Emit(before, std::u16string(text));
}

bool ComboBox::Pick(int index) {
  if (index < 0 || index >= GetCount()) return false;
  isDropped_ = false;
  Select(index);
  return true;
}

void ComboBox::SetCaretPos(int position) {
  const int end = static_cast<int>(GetText().size());
  SetSel(position < 0 ? end : position, position);
}

void ComboBox::ShowBalloonTip(const std::u16string& title, const std::u16string& text, int icon) {
  tip_ = {title, text, icon};
  isTipShown_ = true;
}

void ComboBox::ShowBalloonTipEx(const std::u16string& text, int icon, bool, bool) { ShowBalloonTip({}, text, icon); }
void ComboBox::HideBalloonTipEx() { isTipShown_ = false; }

void ComboBox::ShowDropDown(bool show) {
  isDropped_ = show;
  marked_ = current_;
}

bool ComboBox::TakeInnerKey(const KeyEvent& event) {
  if (!isDropped_) {
    if (event.key == kKeyReturn) FinishEditing();
    return false;
  }
  switch (event.key) {
    case kKeyUp:
      marked_ = std::max(marked_ - 1, 0);
      return true;
    case kKeyDown:
      marked_ = std::min(marked_ + 1, GetCount() - 1);
      return true;
    case kKeyReturn:
      if (!Pick(marked_)) ShowDropDown(false);
      return true;
    case kKeyEscape:
      ShowDropDown(false);
      return true;
    default:
      return false;
  }
}

bool ComboBox::OnEvent(Event& event) {
  switch (event.type) {
    case kMousePress:
      SetFocus(GetPlatformHandle());
      return true;
    case kFocusOut:
      isDropped_ = false;
      FinishEditing();
      return false;
    case kKeyPress:
      return OnKey(static_cast<const KeyEvent&>(event));
  }
  return false;
}

bool ComboBox::OnKey(const KeyEvent& event) {
  if (event.key == kKeyUp || event.key == kKeyDown) {
    Pick(current_ + (event.key == kKeyDown ? 1 : -1));
    return true;
  }
  if (!isEditable_) return false;
  const std::u16string before = GetText();
  const std::u16string typed = TextField::Typed(event);
  if (!typed.empty()) field_.Insert(typed);
  const bool isTaken = !typed.empty() || field_.Press(event);
  if (GetText() == before) return isTaken;
  isTyping_ = true;
  current_ = -1;
  textChanged.Emit(before, std::u16string(GetText()));
  return isTaken;
}

void ComboBox::FinishEditing() {
  if (std::exchange(isTyping_, false)) editingFinished.Emit(std::u16string(GetText()));
}

}  // namespace Kivra
