// Type, scope, spans, ID and headers of the selected cells.
#pragma once

#include <optional>

#include "common/dialogs/modal_dialog.h"
#include "engine/table/table_editor.h"

namespace accessibility_plugin {

/// When the cells differ in a value, the field is empty and has a warning sign. Each cell keeps its own value then,
/// unless the user fills the field in. OK writes the cells; before that only generated header IDs are written.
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
  /// The span in the field; empty when the text is no span. `kKeepSpan` when the cells differ and the user typed none.
  std::optional<int> ReadSpan(const char16_t* field, std::optional<int> shown);
  bool ConfirmSpans(int rowSpan, int colSpan);
  void MarkChanged();

  const std::shared_ptr<lumarch::IPDF_TableEditor> editor_;
  // The spans that the cells share; empty when they differ.
  std::optional<int> rowSpan_;
  std::optional<int> colSpan_;
  /// True when the cells have the same headers, which the list edits.
  bool headersApply_ = false;
};

}  // namespace accessibility_plugin
