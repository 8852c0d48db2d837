// The selection of the reading-order tool, and the commands that use it up.
#include <utility>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

// ClearSelection leaves regionPage_ as it was, so the page number alone proves nothing and the
// pointer is tested too. Content that has become empty counts as none.
lumarch::IPDF_Order::Selection CReadingOrderToolHandler::GetRegionItems(int pageIndex) const {
  return regionItems_ && pageIndex == regionPage_ && !regionItems_->IsEmpty() ? regionItems_ : nullptr;
}

std::vector<FloatRect> CReadingOrderToolHandler::GetSelectionRects(QN_PageView* pageView) const {
  std::vector<FloatRect> rects;
  // Item numbers mean something only in the document of the selection, so the views of other
  // documents get no boxes.
  const auto page = PageViewGetDocument(pageView) == document_ ? GetDisplayedPage(pageView) : nullptr;
  const int pageIndex = PageViewGetPageIndex(pageView);
  for (const SELECTITEM& one : selection_) {
    if (page && one.page == pageIndex) rects.push_back(page->GetItemRect(one.item));
  }
  return rects;
}

lumarch::IPDF_Order::Node CReadingOrderToolHandler::FindSelectionElement() const {
  if (selection_.empty()) return nullptr;
  const int pageIndex = selection_.front().page;
  const auto page = GetDisplayedPage(DocumentGetPDFDocument(document_), pageIndex);
  // Only the items on the page of the first one count. With items on pages 3, 5 and 3, the two on
  // page 3 are asked.
  return page ? page->GetItemsElement(GroupByPage(selection_)[pageIndex]) : nullptr;
}

// Does not tell the panel, which is where these items come from. Select adds that step for changes
// made on the page.
void CReadingOrderToolHandler::SetSelectionFromPanel(SelectedItems items) {
  selection_ = std::move(items);
  regionItems_.reset();
  ShowSelection();
}

void CReadingOrderToolHandler::Select(SelectedItems items) {
  if (items.empty()) return ClearSelection();
  SetSelectionFromPanel(std::move(items));
  // Comes last because document_ is set on the way, in ShowSelection.
  theApp.GetOrderPanel()->SelectItems(document_, selection_);
}

// The members are emptied before the panel and the dialog are told, so that whoever asks the tool
// meanwhile finds no selection. The panel hears of it only if items were selected, as it is not
// told of framed content.
void CReadingOrderToolHandler::ClearSelection() {
  QN_Document* document = std::exchange(document_, nullptr);
  regionItems_.reset();
  if (!std::exchange(selection_, {}).empty()) theApp.GetOrderPanel()->SelectItems(document, {});
  RefreshDialogState();
  InvalidateDocumentViews(document);
}

void CReadingOrderToolHandler::ShowSelection() {
  // Must come first, since RefreshDialogState asks whether this document can be edited.
  document_ = AppGetActiveDocument();
  RefreshDialogState();
  InvalidateDocumentViews(document_);
}

void CReadingOrderToolHandler::RefreshDialogState() {
  const auto dialog = theApp.GetReadingOrderDialog(false);
  if (!dialog) return;
  const bool canEdit = HasSelection() && CGeneralUtils::CanEditDocument(document_);
  dialog->EnableTagButtons(canEdit);
  // For framed content FindSelectionElement gives null, so the table button is enabled only for
  // selected items.
  dialog->EnableTableEditorButton(canEdit && FindSelectionElement());
}

bool CReadingOrderToolHandler::TagSelectionAs(lumarch::OrderTagType type) {
  QPD_Document* document = DocumentGetPDFDocument(document_);
  // Works on copies, since the edit itself clears the selection.
  const SelectedItems items = selection_;
  const auto region = GetRegionItems(regionPage_);
  // Framed content goes first. With nothing selected at all there is nothing to do, and that
  // counts as done.
  const bool isDone =
      region ? TagContentAs(document, type, regionPage_, region) : items.empty() || TagItemsAs(document, type, items);
  if (isDone) ClearSelection();
  return isDone;
}

void CReadingOrderToolHandler::DeleteStructureOfSelection() {
  if (selection_.empty()) {
    // Framed content has no items whose structure could be deleted, so it is tagged as an artifact
    // instead.
    TagSelectionAs(lumarch::kTagAsArtifact);
  } else {
    // Passes a copy, because the edit may clear selection_ while the list is still in use.
    DeleteStructureOfItems(DocumentGetPDFDocument(document_), SelectedItems(selection_));
  }
}

void CReadingOrderToolHandler::ClearPageStructure(const std::set<int>& pages, QPD_Document* document) {
  ClearStructureOfPages(document, pages);
  ClearSelection();
}

}  // namespace accessibility_plugin
