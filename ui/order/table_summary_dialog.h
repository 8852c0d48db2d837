// Edits what a screen reader says about a table before it reads the cells.
#pragma once

#include <memory>
#include <string>

#include "common/dialogs/modal_dialog.h"
#include "engine/table/table_editor.h"

namespace accessibility_plugin {

/// Edits the summary of a table in the active document. OK writes it when it was changed.
class CKivDlgTableSummary : public CModalDialog {
 public:
  /// The node is the table's element or a reference in it.
  CKivDlgTableSummary(QPD_Page* page, std::shared_ptr<lumarch::ITagTreeNode> table, HWND parent);

 private:
  void Fill() override;
  bool Accept() override;

  QPD_Page* page_;
  std::shared_ptr<lumarch::ITagTreeNode> table_;
  std::u16string summary_;
};

}  // namespace accessibility_plugin
