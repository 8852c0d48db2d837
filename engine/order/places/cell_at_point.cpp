/*
 * Finds table cells from a point on the page, by comparing it with the boxes of rows, cells and
 * their content. Both searches first look up the table at the point, then its row, and then go
 * through the kids of the row element, whose index serves as the column. FindCellAt also accepts
 * weaker matches, while FindEmptyCellBeside wants an empty cell that passes both column checks.
 */
#include "engine/order/places/cell_at_point.h"

#include <algorithm>

#include "engine/table/document_tables.h"
#include "engine/table/grid_layout.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// Whether the column is at that place, which the content of the other rows tells.
bool IsColumnAt(const CTableEditor_Table& table, int column, float x) {
  return std::ranges::any_of(table.rows, [&](const CTableEditor_RowItem& row) {
    return std::ranges::any_of(row.cells, [&](const CTableEditor_DataItem& cell) {
      return cell.columnIndex == column && cell.contentRect.left <= x && x <= cell.contentRect.right;
    });
  });
}

/// Whether a cell of that column fits there into the row: no cell with content may stand on the wrong side of it.
bool FitsBetween(const CTableEditor_RowItem& row, int column, float x) {
  // With x at 120, content from 50 to 90 in column 1 rules out column 0, since it ends before x,
  // but not column 2. Content of an earlier column may reach past x, as only its left side is
  // compared.
  return std::ranges::none_of(row.cells, [&](const CTableEditor_DataItem& cell) {
    return cell.columnIndex < column ? cell.contentRect.left > x : cell.contentRect.right < x;
  });
}

}  // namespace

Node FindCellAt(const TaggedPage& page, const FloatPoint& point) {
  DocumentTables tables;
  CTableEditor_Table* table = tables.FindTableAtPoint(page.tree.GetDocument(), page, point);
  if (!table) return nullptr;
  // The rows and cells are searched by gridRect below, so the layout has to be there first.
  EnsureGridLayout(*table, page);
  const auto isHere = [&](const FloatRect& grid) { return grid.bottom <= point.y && point.y <= grid.top; };
  const auto row = std::ranges::find_if(table->rows, isHere, &CTableEditor_RowItem::gridRect);
  if (row == table->rows.end()) return nullptr;
  Node empty;
  for (int column = 0; const Node cell = row->element->GetChild(column); ++column) {
    if (!IsEmpty(cell) || !FitsBetween(*row, column, point.x)) continue;
    // An empty cell under content of its column wins at once. The first one that merely fits is
    // kept in case no later column does better.
    if (IsColumnAt(*table, column, point.x)) return cell;
    if (!empty) empty = cell;
  }
  if (empty) return empty;
  const auto reaches = [&](const FloatRect& grid) { return grid.left <= point.x && point.x <= grid.right; };
  const auto cell = std::ranges::find_if(row->cells, reaches, &CTableEditor_DataItem::gridRect);
  return cell == row->cells.end() ? nullptr : cell->element;
}

Node FindEmptyCellBeside(const TaggedPage& page, const Node& cell, const FloatPoint& point) {
  DocumentTables tables;
  const CTableEditor_Table* table = tables.FindTableAtPoint(page.tree.GetDocument(), page, point);
  if (!table) return nullptr;
  // The row comes from the cell and not from the height of the point. When the table at the point
  // is not the one with this cell, there is no result.
  const auto row = std::ranges::find(table->rows, cell->GetParentNode(), &CTableEditor_RowItem::element);
  if (row == table->rows.end()) return nullptr;
  for (int column = 0; const Node other = row->element->GetChild(column); ++column)
    if (IsEmpty(other) && FitsBetween(*row, column, point.x) && IsColumnAt(*table, column, point.x)) return other;
  return nullptr;
}

}  // namespace lumarch
