/*
 * Shows the summary of one table and writes it back through the document's table editor, with Fill
 * keeping the loaded text in summary_ so that Accept can tell whether the user changed it.
 */
#include "ui/order/table_summary_dialog.h"

#include <utility>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "engine/document/edit_scope.h"
#include "platform/interface/document.h"
#include "platform/kivra/rich_edit.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kField[] = u"textEdit_TableSummary";

}  // namespace

CKivDlgTableSummary::CKivDlgTableSummary(QPD_Page* page, std::shared_ptr<lumarch::ITagTreeNode> table, HWND parent)
    : CModalDialog(u"dlg_tablesummary.ui.qx", parent), page_(page), table_(std::move(table)) {}

void CKivDlgTableSummary::Fill() {
  // Without an editor summary_ stays empty, and the field opens blank.
  if (const auto editor = lumarch::GetTableEditorMgr().GetTableEditor(GetSubjectDocument())) {
    summary_ = editor->GetTableSummary(page_, table_);
  }
  auto& field = Get<Kivra::RichEdit>(kField);
  field.SetText(summary_);
  SetFocusToCtrl(&field);
}

bool CKivDlgTableSummary::Accept() {
  const std::u16string text = Get<Kivra::RichEdit>(kField).GetText();
  const auto editor = lumarch::GetTableEditorMgr().GetTableEditor(GetSubjectDocument());
  const lumarch::EditScope step(GetSubjectDocument());
  // The tests run from left to right, so the write is tried only for a changed text with an editor
  // at hand. The lines below are reached only after it succeeded.
  if (text == summary_ || !editor || !editor->SetTableSummary(page_, table_, text)) return true;
  QN_Document* document = FindShownDocument(GetSubjectDocument());
  DocumentSetChanged(document);
  InvalidateDocumentViews(document);
  return true;
}

}  // namespace accessibility_plugin
