#include "engine/order/cell_at_point.h"

#include <algorithm>

#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/page_references.h"
#include "engine/order/sentence_place.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/table/content_geometry.h"
#include "engine/table/document_tables.h"
#include "engine/table/grid_layout.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// Content of the other rows tells where the column is.
bool IsColumnAt(const CTableEditor_Table& table, int column, float x) {
  return std::ranges::any_of(table.rows, [&](const CTableEditor_RowItem& row) {
    return std::ranges::any_of(row.cells, [&](const CTableEditor_DataItem& cell) {
      return cell.columnIndex == column && cell.contentRect.left <= x && x <= cell.contentRect.right;
    });
  });
}

/// It may have content on other pages.
bool IsEmptyHere(const CTableEditor_RowItem& row, const Node& kid) {
  return kid->GetKind() == kStructElement &&
         std::ranges::find(row.cells, kid, &CTableEditor_DataItem::element) == row.cells.end();
}

/// No cell with content that belongs on one side of the column lies on the other.
bool FitsBetween(const CTableEditor_RowItem& row, int column, float x) {
  return std::ranges::none_of(row.cells, [&](const CTableEditor_DataItem& cell) {
    return cell.columnIndex < column ? cell.contentRect.left > x : cell.contentRect.right < x;
  });
}

/// A cell that reaches over more rows may have its words anywhere in them.
bool StandsBeside(const CTableEditor_RowItem& row, const FloatRect& box) {
  return std::ranges::any_of(row.cells, [&](const CTableEditor_DataItem& cell) {
    const FloatRect& own = cell.contentRect;
    const float common = std::min(own.top, box.top) - std::max(own.bottom, box.bottom);
    return cell.endRow == row.rowIndex + 1 && common > std::min(own.top - own.bottom, box.top - box.bottom) / 2;
  });
}

/// The one that the page has right before the object and right behind it. Where the words of a head reach further than
/// its column, they stand beside the rest of the table.
CTableEditor_Table* FindTableAround(CTagTree& tree, DocumentTables& tables, const PageObjectLocation& object) {
  const ReadingOrder order(object.page);
  const auto findTable = [&](const std::vector<PageObjectLocation>& others) {
    for (const PageObjectLocation& other : others)
      if (const Node reference = FindReferenceTo(tree, other)) return FindAround(reference, {u"Table"});
    return Node();
  };
  const Node table = findTable(order.GetBefore(object));
  if (!table || table != findTable(order.GetBehind(order.GetPart(object).place))) return nullptr;
  CTableEditor_Table* found = tables.FindTableOfContent(tree.GetDocument(), object.page, table);
  if (found) ComputeContentGeometry(*found, object.page);
  return found;
}

Node FindCellOfRow(CTableEditor_Table& table, const CTableEditor_RowItem& row, QPD_Page* page, float x) {
  Node empty;
  for (int column = 0; const Node cell = row.element->GetChild(column); ++column) {
    if (!IsEmptyHere(row, cell) || !FitsBetween(row, column, x)) continue;
    if (IsColumnAt(table, column, x)) return cell;
    if (!empty) empty = cell;
  }
  const auto reaches = [&](const FloatRect& box) { return box.left <= x && x <= box.right; };
  const auto own = std::ranges::find_if(row.cells, reaches, &CTableEditor_DataItem::contentRect);
  if (own != row.cells.end()) return own->element;
  if (empty) return empty;
  if (table.quarterTurns == 0) EnsureGridLayout(table, page);
  const auto cell = std::ranges::find_if(row.cells, reaches, &CTableEditor_DataItem::gridRect);
  return cell == row.cells.end() ? nullptr : cell->element;
}

/// A row that has lost all its content keeps its place where a cell above reaches into it.
Node FindCellOfEmptyRow(const CTableEditor_Table& table, const Node& row, float x) {
  if (!row || !IsOfType(row, {u"TR"}) || !IsEmpty(row)) return nullptr;
  for (int column = 0; const Node cell = row->GetChild(column); ++column)
    if (IsColumnAt(table, column, x)) return cell;
  return row->GetChild(0);
}

FloatRect TurnUpright(FloatRect rect, int quarterTurns) {
  for (int i = 0; i < quarterTurns; ++i) rect = {rect.bottom, -rect.right, rect.top, -rect.left};
  return rect;
}

/// The table as it is read, on whichever side it lies.
void TurnUpright(CTableEditor_Table& table) {
  const auto turn = [&](TableElement& part) { part.contentRect = TurnUpright(part.contentRect, table.quarterTurns); };
  for (CTableEditor_RowItem& row : table.rows) {
    turn(row);
    for (CTableEditor_DataItem& cell : row.cells) turn(cell);
  }
}

}  // namespace

CellPlace FindCellAt(CTagTree& tree, const PageObjectLocation& object, const FloatRect& area) {
  DocumentTables tables;
  CTableEditor_Table* table = tables.FindTableAtPoint(tree.GetDocument(), object.page, GetCentre(area));
  if (!table) table = FindTableAround(tree, tables, object);
  if (!table) return {};
  TurnUpright(*table);
  const FloatRect box = TurnUpright(area, table->quarterTurns);
  const FloatPoint centre = GetCentre(box);
  const auto beside = std::ranges::find_if(table->rows, [&](const auto& row) { return StandsBeside(row, box); });
  if (beside != table->rows.end()) return {FindCellOfRow(*table, *beside, object.page, centre.x), nullptr};
  // A further line of a cell may stand beside nothing.
  const Node text = FindTextAround(tree, object);
  if (const Node cell = text ? FindCellAround(text) : nullptr; cell && IsWithin(cell, table->element))
    return {cell, nullptr};
  const auto isBelow = [&](const CTableEditor_RowItem& row) { return row.contentRect.top < centre.y; };
  const auto below = std::ranges::find_if(table->rows, isBelow);
  if (below == table->rows.begin() || below == table->rows.end()) return {};
  if (const Node cell = FindCellOfEmptyRow(*table, GetNextSibling(below[-1].element), centre.x)) return {cell, nullptr};
  return {nullptr, KeepsItsPlace(below->element) ? nullptr : below->element};
}

Node OpenCell(CTagTree& tree, const CellPlace& place) {
  if (place.cell || !place.rowBelow) return place.cell;
  const Node group = place.rowBelow->GetParentNode();
  const int columns = CountColumns(FindTableOfRow(place.rowBelow));
  const Node row = tree.CreateNode({{group, place.rowBelow->GetPrevSibling(), nullptr}, u"", u"TR"});
  const Node cell = tree.CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
  if (columns > 1) cell->SetAttribute(kTableOwner, kColumnSpan, PDFNumberNewInteger(columns));
  return cell;
}

Node FindEmptyCellBeside(QPD_Document* document, QPD_Page* page, const Node& cell, const FloatPoint& point) {
  DocumentTables tables;
  const CTableEditor_Table* table = tables.FindTableAtPoint(document, page, point);
  if (!table) return nullptr;
  const auto row = std::ranges::find(table->rows, cell->GetParentNode(), &CTableEditor_RowItem::element);
  if (row == table->rows.end()) return nullptr;
  for (int column = 0; const Node other = row->element->GetChild(column); ++column)
    if (IsEmptyHere(*row, other) && FitsBetween(*row, column, point.x) && IsColumnAt(*table, column, point.x))
      return other;
  return nullptr;
}

}  // namespace lumarch
