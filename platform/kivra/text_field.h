// A text with a caret and a selection, and what typing does to it.
//
// Positions count UTF-16 units. The caret stands at the end of the selection.
#pragma once

#include <string>

#include "platform/kivra/values/api.h"
#include "platform/kivra/values/events.h"

namespace Kivra {

class KIVRA_API TextField {
 public:
  const std::u16string& GetText() const { return text_; }
  /// The caret goes to the front, nothing is selected.
  void SetText(const std::u16string& text);

  int GetCaretPos() const { return end_; }
  int GetSelectionStart() const { return start_; }
  int GetSelectionLength() const { return end_ - start_; }
  /// A negative end stands for the end of the text. An end before the start selects nothing and sets the caret at the
  /// start.
  void SetSel(int start, int end);

  /// What the text becomes when the user types, deletes or pastes; the selection is replaced. False for a key that
  /// leaves text and caret alone.
  bool Press(const KeyEvent& event);
  void Insert(const std::u16string& typed);

 private:
  int ToPosition(int position) const;
  /// Takes `count` characters beside the caret away when nothing is selected.
  void Erase(int before, int after);

  std::u16string text_;
  int start_ = 0;
  int end_ = 0;
};

}  // namespace Kivra
