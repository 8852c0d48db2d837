// The rows of the Order panel and its selection.
#include "ui/order/order_panel_view.h"

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/drawing/page_views.h"
#include "common/theme/content_icons.h"
#include "common/titles.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/content/content_item.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/view.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

// Builds the key by which a row is found again. An item is known by its content ends and not by
// its index, so its key survives a change of place. Page 3 gives its number with kTopOfPage. Data
// without a page gives -1 with kTopOfPage, which is why empty data and a document row share one
// key.
RowKey GetKey(const TREEITEMDATA& data) {
  if (data.kind != data.kItem) return {data.page, data.index};
  return {data.ends.first.get(), data.ends.second.get()};
}
RowKey GetDocumentKey() { return GetKey({}); }
RowKey GetPageKey(int page) { return GetKey({.page = page}); }
// The index is turned into content ends by asking the page as it is now. Without a displayed page
// the key is null.
RowKey GetItemKey(QPD_Document* document, int pageIndex, int item) {
  const auto page = GetDisplayedPage(document, pageIndex);
  return page ? GetKey({TREEITEMDATA::kItem, pageIndex, item, page->GetItemEnds(item)}) : nullptr;
}

PanelRow MakeRow(const TREEITEMDATA& data, const std::u16string& text, int icon) {
  // Document and page rows are marked as having children without looking, so a page with no items
  // is marked too and need not be read for it.
  return {.key = GetKey(data), .text = text, .icon = icon, .hasChildren = data.kind != data.kItem, .data = data};
}

PanelRow MakeDocumentRow(QPD_Document* document) {
  const std::u16string title = CGeneralUtils::GetDocumentTitle(FindShownDocument(document));
  return MakeRow({TREEITEMDATA::kDocument}, title, lumarch::kContentDocument);
}

std::vector<PanelRow> MakePageRows(QPD_Document* document) {
  const std::u16string format = Translate(u"IDS_STR_PAGE");
  std::vector<PanelRow> rows;
  for (int page = 0, count = PDFDocumentGetPageCount(document); page < count; ++page) {
    // Page indexes start at 0 and labels at 1, so page 0 is labelled with the number 1.
    rows.push_back(
        MakeRow({TREEITEMDATA::kPage, page}, FormatWString(format.c_str(), page + 1), lumarch::kContentPage));
  }
  return rows;
}

std::vector<PanelRow> MakeItemRows(QPD_Document* document, int pageIndex) {
  const auto page = GetDisplayedPage(document, pageIndex);
  std::vector<PanelRow> rows;
  // A page that cannot be had counts as one with no items and gives an empty list.
  for (int i = 0, count = page ? page->GetCount() : 0; i < count; ++i) {
    const bool isAnnotation = page->GetItemType(i) == lumarch::kContentAnnotation;
    rows.push_back(MakeRow({TREEITEMDATA::kItem, pageIndex, i, page->GetItemEnds(i)}, page->GetItemText(i),
                           isAnnotation ? lumarch::kContentAnnotation : lumarch::kContentContainer));
  }
  return rows;
}

void Reveal(QPD_Document* document, const TREEITEMDATA& data) {
  if (data.kind == TREEITEMDATA::kPage) DocViewGotoPage(DocumentGetCurrentView(FindShownDocument(document)), data.page);
  const auto page = data.kind == TREEITEMDATA::kItem ? GetDisplayedPage(document, data.page) : nullptr;
  if (page) CGeneralUtils::ShowHighlightInView(data.page, page->GetItemRect(data.index), true);
}

}  // namespace

bool COrderPanelView::InitializeControls() {
  CGeneralCtrlPanelView::InitializeControls();
  // Opening a page row acts like selecting it: the view goes to that page. GetItems leaves page
  // rows out, so the tool gets an empty selection.
  GetTree().expanded.Connect([this](TreeItem row) {
    if (GetData(row).kind == TREEITEMDATA::kPage) PushSelectionToTool({row});
  });
  return true;
}

bool COrderPanelView::ShowInPanel() {
  if (!GetDocument()) return false;
  FollowShowing();
  // Rows are filled at the first showing. Later showings find a root row and keep what is there.
  if (!IsBuilt()) GetRows().Refill(nullptr);
  return CGeneralCtrlPanelView::ShowInPanel();
}

void COrderPanelView::HideInPanel() {
  CGeneralCtrlPanelView::HideInPanel();
  FollowShowing();
}

void COrderPanelView::FollowShowing() {
  // Painted anew, since the overlay comes and goes with the panel.
  InvalidateDocumentViews(FindShownDocument(GetDocument()));
  // Runs on showing and on hiding alike, so a table that is being edited is closed in both cases.
  theApp.GetTableEditorToolHandler()->CloseTable();
}

// The kind of the parent decides the level: no parent gives the single document row, the document
// gives its pages, a page gives its items, and an item gives nothing.
std::vector<PanelRow> COrderPanelView::GetChildRows(TreeItem parent) {
  QPD_Document* document = GetDocument();
  if (!document) return {};
  if (!parent) return {MakeDocumentRow(document)};
  const TREEITEMDATA data = GetData(parent);
  if (data.kind == TREEITEMDATA::kDocument) return MakePageRows(document);
  return data.kind == TREEITEMDATA::kPage ? MakeItemRows(document, data.page) : std::vector<PanelRow>();
}

Kivra::Image COrderPanelView::LoadIcon(int icon, bool grey) {
  return CGeneralUtils::GetContentItemIcon(icon, false, grey);
}

// Notes the current row and the open pages as plain data before the reset, and finds the new rows
// by key afterwards. Before the first showing there is nothing to rebuild.
void COrderPanelView::Rebuild() {
  if (!IsBuilt()) return;
  const UpdateLock lock(*this);
  const TREEITEMDATA current = GetData(GetTree().GetCurrentItem());
  const bool wasOpen = GetTree().IsExpanded(GetTree().GetRootItem());
  std::vector<int> openPages;
  for (const TreeItem row : GetRows().GetChildren(GetTree().GetRootItem())) {
    if (GetTree().IsExpanded(row)) openPages.push_back(GetData(row).page);
  }
  GetRows().Reset(nullptr);
  // The document row is opened ahead of the pages, since their rows are its children.
  if (wasOpen) GetRows().Open(GetTree().GetRootItem());
  for (const int page : openPages) {
    // A page that has gone from the document has no row under its key and is passed over.
    if (const TreeItem row = GetRows().Find(GetPageKey(page))) GetRows().Open(row);
  }
  RestoreCurrentRow(current);
}

void COrderPanelView::RefreshPage(int pageIndex) {
  const TreeItem row = GetRows().Find(GetPageKey(pageIndex));
  if (!row) return;
  const UpdateLock lock(*this);
  // Noted before the refill, because the current row may be among those that go away.
  const TREEITEMDATA current = GetData(GetTree().GetCurrentItem());
  GetRows().Refill(row);
  RestoreCurrentRow(current);
}

// Leaves the tree alone when nothing was current before, or when the current row has outlived the
// change.
void COrderPanelView::RestoreCurrentRow(const TREEITEMDATA& former) {
  if (former.kind == TREEITEMDATA::kNothing || GetTree().GetCurrentItem()) return;
  const RowKey item =
      former.kind == TREEITEMDATA::kItem ? GetItemKey(GetDocument(), former.page, former.index) : nullptr;
  // Tries the nearest row first. If item 2 of a page was removed, the key comes from the item that
  // now has index 2, formerly item 3. For a former document row the page is -1, so the page key is
  // already that of the document.
  for (const RowKey key : {item, GetPageKey(former.page), GetDocumentKey()}) {
    if (const TreeItem row = GetRows().Find(key)) return GetTree().SetCurrentItem(row);
  }
}

SelectedItems COrderPanelView::GetItems(const TreeItems& rows) const {
  SelectedItems items;
  for (const TreeItem row : rows) {
    const TREEITEMDATA data = GetData(row);
    if (data.kind == TREEITEMDATA::kItem) items.push_back({data.page, data.index});
  }
  return items;
}

void COrderPanelView::SelectItems(const SelectedItems& items) {
  TreeItems rows;
  for (const auto& [page, item] : items) {
    // The keys form the path from the root down, so that the page row comes before the item row
    // that lies in it.
    rows.push_back(GetRows().Reveal({GetDocumentKey(), GetPageKey(page), GetItemKey(GetDocument(), page, item)}));
  }
  Select(rows);
}

void COrderPanelView::OnSelectionChanged(SelectionCause cause) {
  // Changes that do not come from the user stop here. Otherwise a selection set through
  // SelectItems would be sent back to the tool.
  if (IsOfUser(cause)) PushSelectionToTool(GetTree().GetSelectedItems());
}

void COrderPanelView::PushSelectionToTool(const TreeItems& rows) {
  // The tool gets selections for the active document only, and this panel may belong to another
  // one.
  if (!GetDocument() || GetDocument() != GetActivePdfDocument()) return;
  // With several rows there is no single place to show, so the view stays where it is.
  if (rows.size() == 1) Reveal(GetDocument(), GetData(rows.front()));
  theApp.GetReadingOrderTool()->SetSelectionFromPanel(GetItems(rows));
}

}  // namespace accessibility_plugin
