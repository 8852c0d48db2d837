/*
 * Joins a table to one on an earlier page whose columns it carries on, by matching their rows by
 * height. EndsItself and GoesOnBeside only judge outlines. PutBeside then renumbers the cells of
 * the later table, or replaces the rows of its outline, so that both share the earlier numbering.
 * For a page with a lone column, OutlineOfColumn and TakeColumn make each line a row.
 */
#include "platform/host/recognition/tables/pages/wide_tables.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Returns for each row the one of the table before that it stands beside. Returns nothing unless all have one.
std::vector<int> RowsBefore(const TableOutline& before, const TableOutline& next) {
  // The search resumes behind the last match, so the places rise strictly and no two rows share
  // one. Both outlines must list their rows in the same direction.
  std::vector<int> places;
  auto row = before.rows.begin();
  for (const TableOutline::Row& own : next.rows) {
    row = std::find_if(row, before.rows.end(), [&](const TableOutline::Row& other) { return AreBeside(own, other); });
    if (row == before.rows.end()) return {};
    places.push_back(static_cast<int>(row++ - before.rows.begin()));
  }
  return places;
}

}  // namespace

bool EndsItself(const TableOutline& table, const FloatRect& page) {
  const float row = (table.box.top - table.box.bottom) / table.rows.size();
  // With a page from 0 to 800 and ten rows from 750 down to 200, a row takes 55: 200 below is more
  // than 50 + 110, so the table ends itself.
  return table.box.bottom - page.bottom > page.top - table.box.top + 2 * row;
}

bool GoesOnBeside(const TableOutline& before, const TableOutline& next, const FloatRect& page) {
  constexpr size_t kFewestRows = 4;
  constexpr size_t kManyRows = 8;
  constexpr double kNearlyAll = 0.8;
  if (next.rows.size() < kFewestRows || before.head.empty()) return false;
  // Remarks beside a table stand at some of its rows only, without a head.
  if (next.rows.size() < kNearlyAll * before.rows.size()) return false;
  // Two sheets of one book may look alike, but then they have the same head or the same names.
  if (before.head == next.head || before.names == next.names) return false;
  const bool areAsMany = next.rows.size() == before.rows.size() && next.rows.size() >= kManyRows;
  if (next.columns.front().hasNames && !areAsMany) return false;
  const std::vector<TableOutline::Column>& columns = next.columns;
  const double left = before.columns.front().left;
  // The next table's first column is measured from the left of the one before, up to its second
  // column, so the gap counts too. The right margin is taken to be as wide as the left one. On a
  // page 600 wide with left 50, a table ending at 500 has no room for a column of 70, as 570 >
  // 550.
  const double width = (columns.size() > 1 ? columns[1].left : columns[0].right) - left;
  return before.columns.back().right + width > page.right - (left - page.left) && !RowsBefore(before, next).empty();
}

TableOutline OutlineOfColumn(const std::vector<LayoutLine>& lines) {
  TableOutline outline;
  TableOutline::Column& column = outline.columns.emplace_back();
  for (const LayoutLine& line : lines) {
    outline.rows.push_back({line.box.bottom, line.box.top});
    column.left = std::min<double>(column.left, line.box.left);
    column.right = std::max<double>(column.right, line.box.right);
  }
  return outline;
}

FoundTable TakeColumn(const TableOutline& before, std::vector<LayoutLine>* lines) {
  FoundTable table;
  table.columns = 1;
  std::erase_if(*lines, [&](const LayoutLine& line) {
    const auto isBeside = [&](const TableOutline::Row& row) { return AreBeside(row, {line.box.bottom, line.box.top}); };
    if (std::ranges::none_of(before.rows, isBeside)) return false;
    // Rows are numbered by the lines taken, not by the rows before; PutBeside can map them later.
    table.cells.push_back({table.rows++, 0, 1, 1, false, line.box, line.pieces});
    table.box = Union(table.box, line.box);
    return true;
  });
  return table;
}

bool PutBeside(const TableOutline& before, const PagePieces& page, FoundTable* table) {
  const std::vector<int> places = RowsBefore(before, OutlineOf(page, *table));
  if (places.empty()) return false;
  for (FoundCell& cell : table->cells) {
    // Read the last row before cell.row changes. With places {0, 2, 3}, a cell in row 0 over two
    // rows ends in row 2 and so spans three.
    const int last = places[cell.row + cell.rowSpan - 1];
    cell.row = places[cell.row];
    cell.rowSpan = last - cell.row + 1;
    cell.isHeader = cell.row < before.headRows && !cell.texts.empty();
  }
  table->rows = static_cast<int>(before.rows.size());
  AddEmptyCells(table);
  return true;
}

void PutBeside(const TableOutline& before, TableOutline* next) {
  next->rows = before.rows;
  next->headRows = before.headRows;
  // GoesOnBeside refuses a table before without a head, so an inherited one lets a third page
  // follow.
  if (next->head.empty()) next->head = before.head;
}

}  // namespace host
