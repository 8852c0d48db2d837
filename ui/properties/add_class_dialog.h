// Asks for an attribute class: one that the document has, or a new one.
#pragma once

#include <set>
#include <string>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

class CDlgAddClass : public CModalDialog {
 public:
  using Names = std::set<std::u16string>;

  CDlgAddClass(HWND parent, Names offered, Names taken)
      : CModalDialog(u"dlg_addclass.ui.qx", parent), offered_(std::move(offered)), taken_(std::move(taken)) {}

  const std::u16string& GetName() const { return name_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  Names offered_;
  Names taken_;
  std::u16string name_;
};

}  // namespace accessibility_plugin
