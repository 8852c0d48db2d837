// Type, scope, spans, ID and headers of the selected cells.
#pragma once

#include <optional>

#include "common/dialogs/modal_dialog.h"
#include "engine/table/table_editor.h"

namespace accessibility_plugin {

/// A value in which the cells differ is shown empty, with a warning sign, and each cell keeps its own unless the user
/// fills it in. OK writes the cells; before that only generated header IDs are written.
class CKivDlgTableCellProperties : public CModalDialog {
 public:
  CKivDlgTableCellProperties(HWND parent, std::shared_ptr<lumarch::IPDF_TableEditor> editor)
      : CModalDialog(u"dlg_tablecellproperties.ui.qx", parent), editor_(std::move(editor)) {}

 private:
  using Cells = std::vector<lumarch::CPDF_CellAttribute>;

  void Fill() override;
  void LoadSelection();
  void LoadType(const Cells& cells);
  void LoadSpan(const char16_t* field, const char16_t* sign, std::optional<int> span);
  void LoadHeaders(const Cells& cells);
  void ShowSign(const char16_t* name);
  void RemoveWarning();

  void OnAddHeaderId();
  void OnRemoveHeaderId();
  void SelectFirstHeaderId();
  std::vector<std::u16string> GetHeaderIds();

  bool Accept() override;
  /// Without a value for what is no span.
  std::optional<int> ReadSpan(const char16_t* field, std::optional<int> shown);
  bool ConfirmSpans(int rowSpan, int colSpan);
  void MarkChanged();

  const std::shared_ptr<lumarch::IPDF_TableEditor> editor_;
  // Without a value where the cells differ.
  std::optional<int> rowSpan_;
  std::optional<int> colSpan_;
  /// The cells have the same headers, which the list edits.
  bool headersApply_ = false;
};

}  // namespace accessibility_plugin
