// Asks for a new entry of a dictionary, or a new element of an array.
#pragma once

#include <functional>
#include <string>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

class CDlgAddKeyAndValue : public CModalDialog {
 public:
  /// Whether a key is there already; empty for an array, whose elements have none.
  using IsTaken = std::function<bool(const std::u16string& key)>;

  CDlgAddKeyAndValue(HWND parent, IsTaken isTaken)
      : CModalDialog(u"dlg_addkeyvalue.ui.qx", parent), isTaken_(std::move(isTaken)) {}

  // What the user entered, as `EditedEntry::AddKid` takes it.
  const std::u16string& GetKey() const { return key_; }
  int GetType() const { return type_; }
  const std::u16string& GetValue() const { return value_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  /// Shows the field that the type needs.
  void ShowField();
  /// Tells the user what is wrong with the key; false then.
  bool CheckKey();

  IsTaken isTaken_;
  std::u16string key_;
  int type_ = 0;
  std::u16string value_;
};

}  // namespace accessibility_plugin
