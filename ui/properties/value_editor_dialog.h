// Asks for one value of a PDF object.
#pragma once

#include <set>
#include <string>

#include "ui/properties/value_dialog.h"

namespace accessibility_plugin {

class CDlgValueEditor : public CValueDialog {
 public:
  CDlgValueEditor(HWND parent, int type, std::u16string value)
      : CValueDialog(u"dlg_changevalue.ui.qx", parent, type, std::move(value)) {}

  /// Sets the title and the label. Without them the dialog speaks of a value.
  void SetTexts(std::u16string title, std::u16string label);
  /// Refuses these values. The message says why.
  void Forbid(std::set<std::u16string> values, const char16_t* messageKey);
  /// Replaces the message for a name that is too long.
  void SetTooLongMessage(const char16_t* messageKey) { tooLongKey_ = messageKey; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  std::u16string title_;
  std::u16string label_;
  std::set<std::u16string> forbidden_;
  const char16_t* forbiddenKey_ = nullptr;
  const char16_t* tooLongKey_ = u"IDS_STR_ROLE_MAP_NAME_LENTH_LIMIT";
};

}  // namespace accessibility_plugin
