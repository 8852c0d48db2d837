/*
 * Edits the cells of one open table and keeps its model in step with the document. Opening finds
 * the table in `tables_` and lays out its grid; hits and selection then work on that model, and
 * the selection is kept as flags in its cells. Changes of the cells go through Write, which sets
 * `isBusy_` and puts an undo item on either side of them. While that flag is set CloseTable
 * refuses, so the change notices that the editor causes itself cannot take the model away. After a
 * change of cell properties, an undo or a redo, the open table is read anew.
 */
#include "engine/table/table_editor_impl.h"

#include <algorithm>

#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/document/edit_scope.h"
#include "engine/document/page_index.h"
#include "engine/document/running_edit.h"
#include "engine/document/undo_manager.h"
#include "engine/table/cell_element.h"
#include "engine/table/grid_layout.h"
#include "engine/table/header_ids.h"
#include "engine/table/table_drawing.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

using Node = IPDF_TableEditor::Node;

constexpr char kSummary[] = "Summary";

// The point is captured by value, because the returned function outlives the parameter.
auto TouchesPoint(const FloatPoint& point) {
  return [point](const FloatRect& rect) { return FloatRectContainsPoint(rect, point.x, point.y) != 0; };
}

}  // namespace

/// An undo item on either side of what the editor writes. Between the two, undo and redo count as the editor's own
/// changes.
class CTableEditor::WriteBorder : public IUndoItem {
 public:
  enum class Side { kBefore, kBehind };

  WriteBorder(CTableEditor& editor, Side side) : editor_(editor), side_(side) {}

  // Undo runs backwards through the step, so it meets the item behind the writes first and the one
  // before them last; redo meets them the other way round. Either way the first item met sets the
  // flag and the second leads to its end.
  void Undo() override { side_ == Side::kBehind ? editor_.BeginReplay() : editor_.EndReplay(); }
  void Redo() override { side_ == Side::kBefore ? editor_.BeginReplay() : editor_.EndReplay(); }
  void Release() override { delete this; }

 private:
  // The reference does not keep the editor alive: it must still exist when the item is undone or
  // redone.
  CTableEditor& editor_;
  const Side side_;
};

bool CTableEditor::OpenTable(QPD_Page* page, const Node& node) {
  return Open(tables_.FindTableOfContent(document_.Get(), page, node), page);
}

bool CTableEditor::OpenTableAt(QPD_Page* page, const FloatPoint& point) {
  return Open(tables_.FindTableAtPoint(document_.Get(), page, point), page);
}

bool CTableEditor::Open(CTableEditor_Table* table, QPD_Page* page) {
  // The old table is closed even when no new one was found, so a failed search ends the editing.
  // While the editor writes, nothing is opened and the old table stays.
  if (!CloseTable() || !table) return false;
  EnsureGridLayout(*table, page);
  open_ = table;
  return true;
}

bool CTableEditor::CloseTable() {
  if (isBusy_) return false;
  if (!open_) return true;
  // The model stays in `tables_` after closing, so flags left here would show up as a selection
  // when the table is opened again.
  for (CTableEditor_RowItem& row : open_->rows)
    for (CTableEditor_DataItem& cell : row.cells) cell.isSelected = false;
  open_ = nullptr;
  return true;
}

void CTableEditor::ForgetTables() {
  // `open_` points into `tables_`, so it has to be null before the models go. When CloseTable
  // refuses, the models stay too, since a running write still walks through them.
  if (CloseTable()) tables_.Forget();
}

bool CTableEditor::IsEditableTable(QPD_Page* page, const Node& node) {
  return tables_.FindTableOfContent(document_.Get(), page, node) != nullptr;
}

Node CTableEditor::FindTableElement(QPD_Page* page, const FloatPoint& point) {
  const CTableEditor_Table* table = tables_.FindTableAtPoint(document_.Get(), page, point);
  return table ? table->element : nullptr;
}

std::u16string CTableEditor::GetTableSummary(QPD_Page* page, const Node& node) {
  const CTableEditor_Table* table = tables_.FindTableOfContent(document_.Get(), page, node);
  return table ? GetTableSummaryText(*table->element) : std::u16string();
}

bool CTableEditor::SetTableSummary(QPD_Page* page, const Node& node, const std::u16string& summary) {
  const CTableEditor_Table* table = tables_.FindTableOfContent(document_.Get(), page, node);
  if (table) table->element->SetAttribute(kTableOwner, kSummary, PDFStringNew(summary.c_str()));
  return table != nullptr;
}

std::u16string GetTableSummaryText(ITagTreeNode& table) {
  return HostText(PDFObjectGetUnicodeText, table.GetAttribute(kTableOwner, kSummary));
}

std::vector<Node> CTableEditor::GetHeaderCells() {
  std::vector<Node> headers;
  if (!open_) return headers;
  // The parts are those of the table on all its pages, unlike the rows of `open_`, which belong to
  // one page.
  for (const auto& [pageIndex, part] : tables_.GetParts(*open_))
    for (const CTableEditor_RowItem& row : part.rows)
      for (const CTableEditor_DataItem& cell : row.cells)
        if (GetCellType(*cell.element) == kHeaderCell) headers.push_back(cell.element);
  return headers;
}

std::vector<std::u16string> CTableEditor::GetCellIds() {
  std::vector<std::u16string> ids;
  for (const Node& cell : GetHeaderCells()) ids.push_back(cell->GetID());
  return ids;
}

// Also true when no table is open or the table has no header cells, as the list is empty then.
bool CTableEditor::HeaderCellsHaveIds() { return std::ranges::none_of(GetCellIds(), &std::u16string::empty); }

bool CTableEditor::Write(const std::function<bool()>& write) {
  if (!open_) return false;
  // The flag stays set beyond the end of the edit, because the views hear of it only then.
  isBusy_ = true;
  bool isWritten = false;
  {
    EditScope edit(document_.Get());
    edit.Record(std::make_unique<WriteBorder>(*this, WriteBorder::Side::kBefore));
    isWritten = write();
    if (isWritten) {
      edit.Record(std::make_unique<WriteBorder>(*this, WriteBorder::Side::kBehind));
    } else {
      // Without a write the edit holds only the first border, which is no step worth undoing.
      edit.TakeBack();
    }
  }
  // The edit has ended with the block above, but the flag is still set: a listener that leads back
  // to ForgetTables changes nothing here.
  if (isWritten) GetUndoManager().NotifyDocumentChanged(document_.Get());
  isBusy_ = false;
  return isWritten;
}

void CTableEditor::EndReplay() {
  // The flag falls only after the edit that replays the changes, so that notices sent until then
  // still count as the editor's own. The replay may have changed spans or IDs, so the open table
  // is read again; without one, the models that were read before are dropped.
  RunAfterEdit(document_.Get(), this, [this] {
    isBusy_ = false;
    open_ ? ReadOpenTableAgain() : ForgetTables();
  });
}

bool CTableEditor::ApplyChanges() {
  return Write([this] {
    bool isWritten = false;
    for (auto& [pageIndex, part] : tables_.GetParts(*open_)) {
      const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_.Get(), pageIndex);
      // Opening lays out only the part on the opened page; the parts on other pages get their grid
      // here, before their headers get IDs.
      EnsureGridLayout(part, page.GetPage());
      // The call stands to the right of |=, which does not short-circuit, so later pages are
      // handled even after one has written.
      isWritten |= AssignHeaderIds(part);
    }
    return isWritten;
  });
}

bool CTableEditor::IsIdUsed(const std::u16string& id) {
  const auto tree = document_ ? GetExistingTagTree(document_.Get()) : nullptr;
  // The namespace is needed, because the member function of the same name hides the free one. A
  // document without a tag tree uses no IDs.
  return tree && lumarch::IsIdUsed(tree->GetStructTreeHandle(), id);
}

std::vector<Node> CTableEditor::GetSelectedCells() const {
  std::vector<Node> selected;
  if (!open_) return selected;
  for (const CTableEditor_RowItem& row : open_->rows)
    for (const CTableEditor_DataItem& cell : row.cells)
      if (cell.isSelected) selected.push_back(cell.element);
  return selected;
}

std::vector<CPDF_CellAttribute> CTableEditor::GetSelectedCellAttributes() {
  std::vector<CPDF_CellAttribute> attributes;
  for (const Node& cell : GetSelectedCells()) attributes.push_back(ReadCellAttributes(*cell));
  return attributes;
}

bool CTableEditor::SetCellProperties(const CPDF_CellAttribute& wanted, CellWrites writes) {
  StoredIds headerIds;
  // The IDs are gathered before the first write, while they are still the old ones, and from the
  // headers on all pages, not just from the selected cells.
  for (const Node& header : GetHeaderCells()) AddStoredId(*header, headerIds);
  const bool isWritten = Write([&] {
    bool isAnyWritten = false;
    for (const Node& cell : GetSelectedCells()) isAnyWritten |= WriteCellAttributes(*cell, wanted, writes, headerIds);
    return isAnyWritten;
  });
  // Reading again must wait until Write has cleared the flag, or ForgetTables would keep the old
  // models and OpenTable would fail.
  if (isWritten && document_) ReadOpenTableAgain();
  return isWritten;
}

void CTableEditor::ReadOpenTableAgain() {
  // The elements and the page index are copied first, because ForgetTables clears `open_` and
  // drops its model. The selection is found again by element and not by position, since a new span
  // can move cells to other columns. If the table cannot be opened again, the editing ends.
  const std::vector<Node> selected = GetSelectedCells();
  const Node table = open_->element;
  const int pageIndex = GetIndexOfPage(document_.Get(), open_->page);
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_.Get(), pageIndex);
  ForgetTables();
  if (!OpenTable(page.GetPage(), table)) return;
  for (CTableEditor_RowItem& row : open_->rows)
    for (CTableEditor_DataItem& cell : row.cells)
      cell.isSelected = std::ranges::find(selected, cell.element) != selected.end();
}

bool CTableEditor::DrawTable(QPD_Page* page) {
  // The model knows its page by the dictionary, so it is that which is compared and not the page
  // handle.
  if (!open_ || PDFPageGetDict(page) != open_->page) return false;
  DrawTableModel(document_.Get(), *open_, tables_.GetParts(*open_));
  return true;
}

TableHit CTableEditor::Locate(QPD_Page* page, const Touches& touches) const {
  if (!open_) return kNotEditing;
  // A drawn cell reaches beyond its text.
  const auto isTouched = [&](const CTableEditor_RowItem& row) { return row.IsDrawn() && touches(row.gridRect); };
  // The place is tested before the page: a point on another page gives kOnOtherPage only if it
  // would hit the table on its own page, and kOutsideTable otherwise.
  if (!touches(open_->contentRect) && std::ranges::none_of(open_->rows, isTouched)) return kOutsideTable;
  return PDFPageGetDict(page) == open_->page ? kOnTable : kOnOtherPage;
}

TableHit CTableEditor::HitTest(QPD_Page* page, const FloatPoint& point) { return Locate(page, TouchesPoint(point)); }

TableHit CTableEditor::SelectAt(QPD_Page* page, const FloatRect& area, QS_RectRegion* repaint, SelectionMode mode) {
  const auto touches = [&](const FloatRect& rect) { return Meet(rect, area); };
  return Select(page, touches, repaint, mode);
}

TableHit CTableEditor::TrackAt(QPD_Page* page, const FloatPoint& point, QS_RectRegion* repaint, SelectionMode mode) {
  return Select(page, TouchesPoint(point), repaint, mode);
}

TableHit CTableEditor::Select(QPD_Page* page, const Touches& touches, QS_RectRegion* repaint, SelectionMode mode) {
  constexpr float kOutline = 5;
  // A miss returns before any flag is touched, so the selection stays as it was.
  if (const TableHit hit = Locate(page, touches); hit != kOnTable) return hit;
  bool isOnRow = false;
  for (CTableEditor_RowItem& row : open_->rows) {
    const bool isTouched = row.IsDrawn() && touches(row.gridRect);
    isOnRow |= isTouched;
    for (CTableEditor_DataItem& cell : row.cells) {
      // A row that is not drawn cannot gain selected cells, but with kExtend it keeps those it
      // has.
      cell.isSelected =
          (row.IsDrawn() && touches(cell.gridRect)) || (mode == SelectionMode::kExtend && cell.isSelected);
      if (!cell.isSelected) continue;
      isOnRow = true;
      RectRegionAddRect(repaint, FloatRectInflate(cell.gridRect, kOutline, kOutline));
    }
  }
  // Locate also accepts the content's rectangle, so it may let through a point that touches no
  // drawn row. In replace mode that point clears the selection and the answer is kOutsideTable;
  // with kExtend, a cell that is still selected makes it kOnTable.
  return isOnRow ? kOnTable : kOutsideTable;
}

}  // namespace lumarch
