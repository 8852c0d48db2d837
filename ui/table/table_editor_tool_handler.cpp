#include "ui/table/table_editor_tool_handler.h"

#include "common/dialogs/command_menu.h"
#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "core/application.h"
#include "engine/document/page_index.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/records.h"
#include "platform/interface/view.h"
#include "platform/windows/user.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_cell_properties_dialog.h"
#include "ui/table/table_options_dialog.h"

namespace accessibility_plugin {

using CGeneralUtils::CanEditPdfDocument;
using lumarch::GetTableEditorMgr;
using lumarch::SelectionMode;

namespace {

HCURSOR GetArrow() { return LoadCursorW(nullptr, IDC_ARROW); }

}  // namespace

bool CTableEditorToolHandler::EditTableOfElement(QPD_Document* document, QPD_Page* page,
                                                 const std::shared_ptr<lumarch::ITagTreeNode>& node,
                                                 AfterTableEditing after) {
  return Edit(document, page, after, [&] { return editor_->OpenTable(page, node); });
}

bool CTableEditorToolHandler::EditTableAt(QPD_Document* document, QPD_Page* page, const FloatPoint& point) {
  return Edit(document, page, AfterTableEditing::kReturnToReadingOrder,
              [&] { return editor_->OpenTableAt(page, point); });
}

bool CTableEditorToolHandler::Edit(QPD_Document* document, QPD_Page* page, AfterTableEditing after,
                                   const std::function<bool()>& open) {
  if (!document || !page || !CanEditPdfDocument(document) || !CloseTable()) return false;
  editor_ = GetTableEditorMgr().GetTableEditor(document);
  if (!open()) {
    editor_.reset();
    return false;
  }
  document_ = document;
  page_ = PDFPageGetDict(page);
  if (!IsCurrent()) after_ = after;
  MakeCurrent();
  // Painted anew, since no page shows the reading order while a table is edited.
  InvalidateDocumentViews(FindShownDocument(document));
  return true;
}

bool CTableEditorToolHandler::CloseTable() {
  if (!editor_) return true;
  if (!editor_->CloseTable()) return false;
  InvalidateDocumentViews(FindShownDocument(document_));
  editor_.reset();
  document_ = nullptr;
  page_ = nullptr;
  hasSeveralCells_ = false;
  drag_.End();
  ShowCursorOfTool(GetArrow());
  return true;
}

void CTableEditorToolHandler::LeaveOnChange(QPD_Document* document) {
  if (!document) return;
  if (document == document_) {
    if (!CloseTable()) return;
    theApp.GetReadingOrderTool()->MakeCurrent();
  }
  GetTableEditorMgr().ReleaseDocument(document);
}

void CTableEditorToolHandler::LeaveTable() {
  CloseTable();
  if (after_ != AfterTableEditing::kReturnToReadingOrder) return;
  ShowReadingOrderDialog(true);
  if (const auto dialog = theApp.GetReadingOrderDialog(false)) dialog->EnableTableEditorButton(false);
  theApp.GetReadingOrderTool()->MakeCurrent();
}

void CTableEditorToolHandler::RepaintPage() const {
  const int pageIndex = lumarch::GetIndexOfPage(document_, page_);
  if (QN_PageView* pageView = FindPageView(FindShownDocument(document_), pageIndex)) RedrawPageView(pageView);
}

void CTableEditorToolHandler::OnActivate() { ShowReadingOrderDialog(false); }

void CTableEditorToolHandler::OnRegister(_qn_tool_callbacks_& record) {
  // The host asks this of a tool that it does not list, and wants 1 for an answer.
  record.reserved120 = [](void*) { return 1; };
}

void CTableEditorToolHandler::OnDocumentClosing(QN_Document* document) {
  LeaveOnChange(DocumentGetPDFDocument(document));
}

lumarch::TableHit CTableEditorToolHandler::HitTest(QN_PageView* pageView, IntPoint point) const {
  return editor_->HitTest(PageViewGetPDFPage(pageView), ToPagePoint(pageView, point));
}

bool CTableEditorToolHandler::OnButtonDown(QN_PageView* pageView, IntPoint point) {
  if (!IsEditing()) return false;
  const lumarch::TableHit hit = HitTest(pageView, point);
  if (hit == lumarch::kOutsideTable) LeaveTable();
  if (hit == lumarch::kOnTable) drag_.Begin(pageView, point);
  return true;
}

bool CTableEditorToolHandler::OnMouseMove(QN_PageView*, IntPoint point) {
  ShowCursorOfTool(GetArrow());
  drag_.MoveTo(point);
  return true;
}

bool CTableEditorToolHandler::OnButtonUp(QN_PageView*, IntPoint point) {
  if (!IsEditing()) return false;
  if (!drag_) return true;
  QPD_Page* page = PageViewGetPDFPage(drag_.GetPageView());
  const SelectionMode mode = IsShiftDown() ? SelectionMode::kExtend : SelectionMode::kReplace;
  const HostHolder<RectRegionDestroy> selected(RectRegionNew());
  if (drag_.HasMoved()) {
    editor_->SelectAt(page, drag_.GetPageRect(), selected, mode);
  } else {
    editor_->TrackAt(page, ToPagePoint(drag_.GetPageView(), point), selected, mode);
  }
  hasSeveralCells_ = RectRegionGetRectCount(selected) > 1;
  drag_.End();
  RepaintPage();
  return true;
}

bool CTableEditorToolHandler::OnContextMenu(QN_PageView* pageView, IntPoint point) {
  if (!IsEditing()) return false;
  const lumarch::TableHit hit = hasSeveralCells_
                                    ? HitTest(pageView, point)
                                    : editor_->TrackAt(PageViewGetPDFPage(pageView), ToPagePoint(pageView, point),
                                                       nullptr, SelectionMode::kReplace);
  if (hit != lumarch::kOnTable) {
    LeaveTable();
    return true;
  }
  RepaintPage();
  ShowContextMenu(pageView, point);
  if (editor_) RepaintPage();
  return true;
}

void CTableEditorToolHandler::ShowContextMenu(QN_PageView* pageView, IntPoint point) {
  CommandMenu menu(document_);
  menu.Add(u"IDS_MENU_TABLECELLPROPERTIES", [this] { OnCellProperties(); });
  menu.Add(u"IDS_MENU_TABLEEDITOROPTIONS", [this] { OnTableEditorOptions(); });
  menu.AddSeparator();
  menu.Add(u"IDS_MENU_AUTOGENERATEHEADERCELLIDS", [this] { OnAutoGenerateHeaderCellIds(); });
  QN_Window* window = PageViewGetWindow(pageView);
  const IntPoint onScreen = WindowClientToScreen(window, point);
  menu.ShowAt(window, onScreen.x, onScreen.y);
}

void CTableEditorToolHandler::OnCellProperties() {
  if (IsEditing() && CanEditPdfDocument(document_)) CKivDlgTableCellProperties(AppGetMainFrame(), editor_).Run();
}

void CTableEditorToolHandler::OnTableEditorOptions() { CKivDlgTableOptions(AppGetMainFrame()).Run(); }

void CTableEditorToolHandler::OnAutoGenerateHeaderCellIds() {
  if (IsEditing() && CanEditPdfDocument(document_) && editor_->ApplyChanges())
    DocumentSetChanged(FindShownDocument(document_));
}

void CTableEditorToolHandler::OnDraw(const ToolCanvas& canvas) {
  if (!IsEditing()) return;
  const DrawingTarget target(canvas.deviceContext, canvas.device);
  for (int i = 0; i < DocViewCountVisiblePageViews(canvas.view); ++i)
    editor_->DrawTable(PageViewGetPDFPage(DocViewGetVisiblePageView(canvas.view, i)));
  drag_.DrawFrame(canvas.view, canvas.deviceContext);
}

std::shared_ptr<lumarch::ITagTreeNode> FindTableElementAt(QPD_Document* document, QPD_Page* page,
                                                          const FloatPoint& point) {
  return document && page ? GetTableEditorMgr().GetTableEditor(document)->FindTableElement(page, point) : nullptr;
}

}  // namespace accessibility_plugin
