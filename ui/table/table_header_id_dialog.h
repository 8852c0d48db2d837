// Asks for the ID of a header cell.
#pragma once

#include <vector>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

/// Offers the IDs of the table's header cells. When the user types another ID, it is taken after a warning.
class CKivDlgTableHeaderID : public CModalDialog {
 public:
  using Ids = std::vector<std::u16string>;

  CKivDlgTableHeaderID(HWND parent, Ids ids, Ids excluded)
      : CModalDialog(u"dlg_tableheaderid.ui.qx", parent), ids_(std::move(ids)), excluded_(std::move(excluded)) {}

  const std::u16string& GetChosenId() const { return chosenId_; }

 private:
  void Fill() override;
  bool Accept() override;

  const Ids ids_;
  const Ids excluded_;
  std::u16string chosenId_;
};

}  // namespace accessibility_plugin
