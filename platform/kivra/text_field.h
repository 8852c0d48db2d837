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
  /// The text that was copied last, in any field.
  static std::u16string& Clipboard();

  const std::u16string& GetText() const { return text_; }
  /// Sets the text and moves the caret to its beginning. Nothing is selected.
  void SetText(const std::u16string& text);

  int GetCaretPos() const { return end_; }
  int GetSelectionStart() const { return start_; }
  int GetSelectionLength() const { return end_ - start_; }
  /// Selects a part of the text. A negative end stands for the end of the text. An end before the start selects nothing
  /// and sets the caret at the start.
  void SetSel(int start, int end);

  /// The text that the key types. With Control and V it is what was copied. Empty for other keys.
  static std::u16string Typed(const KeyEvent& event);
  /// Replaces the selection by a text.
  void Insert(const std::u16string& typed);
  /// Erases, moves the caret, selects or copies, as the key says. False for a key that does none of this.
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
