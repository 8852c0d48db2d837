// Asks for a new entry of a dictionary, or a new element of an array.
#pragma once

#include <functional>
#include <string>

#include "ui/properties/value_dialog.h"

namespace accessibility_plugin {

class CDlgAddKeyAndValue : public CValueDialog {
 public:
  /// Tells whether a key is there already. Empty for an array, whose elements have no keys.
  using IsTaken = std::function<bool(const std::u16string& key)>;

  CDlgAddKeyAndValue(HWND parent, IsTaken isTaken)
      : CValueDialog(u"dlg_addkeyvalue.ui.qx", parent, kPDFName, {}), isTaken_(std::move(isTaken)) {}

  const std::u16string& GetKey() const { return key_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  void OnValueTypeChanged(int index);
  // Each of these takes what was entered. When something is wrong with it, they tell the user and answer false.
  bool CheckKey();
  bool CheckValue();

  IsTaken isTaken_;
  std::u16string key_;
};

}  // namespace accessibility_plugin
