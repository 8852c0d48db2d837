// Asks for a structure type of the document's own, and which type it stands for.
#pragma once

#include <map>
#include <string>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

class CDlgAddRole : public CModalDialog {
 public:
  /// The types that the document maps already, each with the type that it stands for.
  using Roles = std::map<std::u16string, std::u16string>;

  CDlgAddRole(HWND parent, Roles roles) : CModalDialog(u"dlg_addrole.ui.qx", parent), roles_(std::move(roles)) {}

  const std::u16string& GetRole() const { return role_; }
  /// The type that the new one stands for, usually one of PDF's own.
  const std::u16string& GetStandardType() const { return standardType_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  /// Like `Refuse`, for a message that names the field by its label.
  bool RefuseEmptyField(const char16_t* messageKey, const char16_t* label);

  Roles roles_;
  std::u16string role_;
  std::u16string standardType_;
};

}  // namespace accessibility_plugin
