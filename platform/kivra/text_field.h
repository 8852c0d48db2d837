// A text with a caret and a selection, and what typing does to it.
//
// Positions count UTF-16 units; the user never lands inside a character of two. The caret stands at the end of the
// selection.
#pragma once

#include <string>

#include "platform/kivra/values/api.h"
#include "platform/kivra/values/events.h"

namespace Kivra {

class KIVRA_API TextField {
 public:
  /// What was copied last, in any field.
  static std::u16string& Clipboard();

  const std::u16string& GetText() const { return text_; }
  /// The caret goes to the front, nothing is selected.
  void SetText(const std::u16string& text);

  int GetCaretPos() const { return end_; }
  int GetSelectionStart() const { return start_; }
  int GetSelectionLength() const { return end_ - start_; }
  /// A negative end stands for the end of the text. An end before the start selects nothing and sets the caret at the
  /// start.
  void SetSel(int start, int end);

  /// What the key types at the caret, with Control and V what was copied; empty for other keys.
  static std::u16string Typed(const KeyEvent& event);
  /// Takes the place of the selection.
  void Insert(const std::u16string& typed);
  /// Erases, moves the caret, selects or copies. False for a key that does nothing of that.
  bool Press(const KeyEvent& event);

 private:
  int Length() const { return static_cast<int>(text_.size()); }
  int Before(int position) const;
  int After(int position) const;
  void Erase(int from, int to);
  bool PressWithControl(Key key);

  std::u16string text_;
  int start_ = 0;
  int end_ = 0;
};

}  // namespace Kivra
