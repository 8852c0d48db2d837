#include "platform/host/pdfua/table_spans.h"

#include <algorithm>
#include <functional>
#include <set>

namespace host {

namespace {

/// The columns that the rows without spans have, and those that two others agree on. 0 when there are no such rows.
size_t FindWidth(const TableLayout& layout, const std::vector<size_t>& widths) {
  std::vector<bool> hasSpan(widths.size()), isReached(widths.size());
  for (const TableCell& cell : layout.Cells()) {
    if (cell.columns > 1) hasSpan[cell.row] = true;
    for (size_t row = cell.row + 1; row < cell.row + cell.rows; ++row) isReached[row] = true;
  }
  std::set<size_t> known;
  size_t width = 0;
  for (size_t row = 0; row < widths.size(); ++row)
    if (!isReached[row] && (!known.insert(widths[row]).second || !hasSpan[row])) width = std::max(width, widths[row]);
  return width;
}

}  // namespace

void SetSpan(QPD_StructElement* cell, const std::string& key, size_t span) {
  QPD_Object* value = cell->Attribute("Table", key);
  if (const auto wanted = static_cast<int>(span); (value ? value->Integer(1) : 1) != wanted)
    cell->SetAttribute("Table", key, NewInteger(wanted));
}

void CutSpans(const TableLayout& layout) {
  std::vector<size_t> widths(layout.Rows().size());
  const auto reduce = [&](const TableCell& cell, size_t fromRow, size_t columns) {
    for (size_t row = fromRow; row < cell.row + cell.rows; ++row) widths[row] -= columns;
  };
  for (const TableCell& cell : layout.Cells())
    for (size_t row = cell.row; row < cell.row + cell.rows; ++row) widths[row] += cell.columns;
  const size_t width = FindWidth(layout, widths);
  if (width == 0) return;

  // The widest cells first, then the longest.
  std::vector<TableCell> cells = layout.Cells();
  std::ranges::stable_sort(cells, std::greater(), &TableCell::columns);
  for (TableCell& cell : cells) {
    if (cell.columns == 1 || widths[cell.row] <= width) continue;
    const size_t excess = std::min(widths[cell.row] - width, cell.columns - 1);
    cell.columns -= excess;
    SetSpan(cell.element, "ColSpan", cell.columns);
    reduce(cell, cell.row, excess);
  }
  std::ranges::stable_sort(cells, std::greater(), &TableCell::rows);
  for (const TableCell& cell : cells) {
    const auto first = widths.begin() + static_cast<std::ptrdiff_t>(cell.row);
    const auto wide =
        std::find_if(first + 1, first + static_cast<std::ptrdiff_t>(cell.rows), [&](size_t w) { return w > width; });
    const auto rows = static_cast<size_t>(wide - first);
    if (rows == cell.rows) continue;
    SetSpan(cell.element, "RowSpan", rows);
    reduce(cell, cell.row + rows, cell.columns);
  }
}

}  // namespace host
