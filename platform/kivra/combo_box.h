// A field with a list of entries: the user picks one or, when it is editable, types any text.
//
// Picking an entry first tells the changed text, then the changed selection. What is set from code is told as well;
// block the signals where that is not wanted.
#pragma once

#include <vector>

#include "platform/kivra/any.h"
#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/signal.h"
#include "platform/kivra/text_field.h"

namespace Kivra {

enum BalloonIcon { kBalloonNone = 0, kBalloonInfo = 1, kBalloonWarning = 2, kBalloonError = 3 };

struct BalloonTip {
  std::u16string title;
  std::u16string text;
  int icon = kBalloonNone;
};

class KIVRA_API ComboBox : public BaseGUIObject {
 public:
  explicit ComboBox(KIVObject* parent) : BaseGUIObject(GUIType::kComboBox, parent) {}
  ~ComboBox() override;

  /// The text has changed: (text before, text now).
  Signal<const std::u16string&, const std::u16string&> textChanged;
  /// The selection has changed: the index of the entry, -1 when code selects none. Typing tells the text only.
  Signal<int> selectionChanged;
  /// The user pressed Return, or left the field after typing in it.
  Signal<const std::u16string&> editingFinished;

  // Entries. The first one is not selected by itself.
  int AddItem(const std::u16string& text, any data = {});
  void RemoveAllItems();
  int GetCount() const { return static_cast<int>(items_.size()); }
  // The text of the entry; empty for an index that is not there.
  std::u16string GetItemText(int index) const;
  any GetItemData(int index) const;

  /// The index of the selected entry. -1 for none, and while the text is typed.
  int GetCurrentIndex() const { return current_; }
  /// Selects the entry and shows its text. -1 selects none and empties the text.
  void SetCurrentIndex(int index);

  const std::u16string& GetText() const { return field_.GetText(); }
  /// Sets the text. A box that is not editable takes only the text of an entry, and selects that one.
  void SetText(const std::u16string& text);

  void SetEditable(bool editable) { isEditable_ = editable; }
  bool IsEditable() const { return isEditable_; }
  /// Lets the list offer what fits the typed text. Its owner fills it anew at each change.
  void EnableEditListMode(bool) {}

  int GetCaretPos() const { return field_.GetCaretPos(); }
  int GetSelectionStart() const { return field_.GetSelectionStart(); }
  int GetSelectionLength() const { return field_.GetSelectionLength(); }
  /// Selects the text from `start` up to `end`; -1 is the end of the text. An end before the start only sets the caret
  /// at the start.
  void SetSel(int start, int end) { field_.SetSel(start, end); }
  /// Moves the caret; -1 is the end of the text.
  void SetCaretPos(int position);

  void ShowDropDown(bool show);
  bool GetDroppedState() const { return isDropped_; }
  void SetMaxVisibleItems(int) {}

  // Shows a balloon beside the field. `BalloonIcon` lists the icons.
  void ShowBalloonTip(const std::u16string& title, const std::u16string& text, int icon);
  void ShowBalloonTipEx(const std::u16string& text, int icon, bool, bool);
  void HideBalloonTipEx();
  bool IsBalloonTipDisplayed() const { return isTipShown_; }
  /// The tip shown last, also after it was hidden.
  const BalloonTip& GetBalloonTip() const { return tip_; }

  /// Picks an entry of the open list, as a user does. False when it is not there.
  bool Pick(int index);
  /// Takes keys for the open list: the arrows go up and down, Return picks and Escape closes. Without an open list
  /// Return ends the editing.
  bool TakeInnerKey(const KeyEvent& event) override;

 protected:
  bool OnEvent(Event& event) override;

 private:
  struct Item {
    std::u16string text;
    any data;
  };

  void Select(int index);
  void ChangeText(const std::u16string& text);
  bool OnKey(const KeyEvent& event);
  void FinishEditing();

  std::vector<Item> items_;
  int current_ = -1;
  TextField field_;
  bool isEditable_ = false;
  bool isDropped_ = false;
  /// The entry that the arrows have reached in the open list.
  int marked_ = -1;
  /// True when the user has typed since the field was entered or the editing finished.
  bool isTyping_ = false;
  BalloonTip tip_;
  bool isTipShown_ = false;
};

}  // namespace Kivra
