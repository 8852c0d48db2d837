#include "platform/host/pdfua/table_spans.h"

#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// The number of columns that the rows without spans have, or that two others agree on. 0 when there are no such rows.
size_t FindWidth(const TableLayout& layout, const std::vector<size_t>& widths) {
  std::vector<bool> hasSpan(widths.size()), isReached(widths.size());
  for (const TableCell& cell : layout.Cells()) {
    if (cell.columns > 1) hasSpan[cell.row] = true;
    for (size_t row = cell.row + 1; row < cell.row + cell.rows; ++row) isReached[row] = true;
  }
  std::set<size_t> known;
  size_t width = 0;
  for (size_t row = 0; row < widths.size(); ++row)
    if (isReached[row] ? known.contains(widths[row]) : !known.insert(widths[row]).second || !hasSpan[row])
      width = std::max(width, widths[row]);
  return width;
}

/// True when both stand in one column, whichever way that runs.
bool StandInOneColumn(const FloatRect& one, const FloatRect& other) {
  constexpr float kLeastShare = 0.3F;
  const auto overlap = [](float start, float end, float otherStart, float otherEnd) {
    const float common = std::min(end, otherEnd) - std::max(start, otherStart);
    return common > kLeastShare * std::min(end - start, otherEnd - otherStart);
  };
  return overlap(one.left, one.right, other.left, other.right) || overlap(one.bottom, one.top, other.bottom, other.top);
}

/// Adds a column for cells that stand beyond the last one on the page, since the other rows may lack cells at their
/// end.
size_t AddEmptyColumns(const TableLayout& layout, size_t width, ContentBoxes& boxes) {
  std::vector<std::pair<size_t, FloatRect>> last;  // by row
  size_t wider = width;
  for (const TableCell& cell : layout.Cells()) {
    const FloatRect box = cell.column < width ? FloatRect() : boxes.Around(*cell.element);
    if (IsEmpty(box)) continue;
    if (last.empty())
      for (const TableCell& other : layout.Cells())
        if (other.column + other.columns == width) last.emplace_back(other.row, boxes.Around(*other.element));
    const auto isBelow = [&](const auto& other) {
      const bool isInRow = other.first >= cell.row && other.first < cell.row + cell.rows;
      return !isInRow && (IsEmpty(other.second) || StandInOneColumn(box, other.second));
    };
    if (std::ranges::none_of(last, isBelow)) wider = std::max(wider, cell.column + 1);
  }
  return wider;
}

}  // namespace

void SetSpan(QPD_StructElement* cell, const std::string& key, size_t span) {
  QPD_Object* value = cell->Attribute("Table", key);
  if (const auto wanted = static_cast<int>(span); (value ? value->Integer(1) : 1) != wanted)
    cell->SetAttribute("Table", key, NewInteger(wanted));
}

void CutSpans(const TableLayout& layout, ContentBoxes& boxes) {
  std::vector<size_t> widths(layout.Rows().size());
  const auto reduce = [&](const TableCell& cell, size_t fromRow, size_t columns) {
    for (size_t row = fromRow; row < cell.row + cell.rows; ++row) widths[row] -= columns;
  };
  for (const TableCell& cell : layout.Cells())
    for (size_t row = cell.row; row < cell.row + cell.rows; ++row) widths[row] += cell.columns;
  const size_t known = FindWidth(layout, widths);
  if (known == 0) return;
  const size_t width = AddEmptyColumns(layout, known, boxes);

  // Spans of cells that end a row are cut first, as they push no other cell away, then the widest, then the longest.
  std::vector<TableCell> cells = layout.Cells();
  std::ranges::stable_sort(cells, std::greater(), [&](const TableCell& cell) {
    return std::pair(cell.column + cell.columns == widths[cell.row], cell.columns);
  });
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
