/*
 * Marks the texts that a found table takes up, finds its first text, and fills the gaps in its
 * grid with empty cells, sorted by row, then column.
 */
#include "platform/host/recognition/tables/chunks/found_table.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace host {

void FoundTable::MarkTexts(std::vector<bool>* marks) const {
  for (const int text : unread) (*marks)[text] = true;
  for (const FoundCell& cell : cells)
    for (const int text : cell.texts) (*marks)[text] = true;
}

// Compares only the front text of each cell. Without any texts the result is the largest int.
int FirstTextOf(const FoundTable& table) {
  int first = std::numeric_limits<int>::max();
  for (const FoundCell& cell : table.cells)
    if (!cell.texts.empty()) first = std::min(first, cell.texts.front());
  return first;
}

void SortCells(FoundTable* table) {
  std::ranges::stable_sort(table->cells, {}, [](const FoundCell& cell) { return std::pair(cell.row, cell.column); });
}

void AddEmptyCells(FoundTable* table) {
  // Holds the grid row by row; spans must stay within it, for they index it directly.
  std::vector<bool> isCovered(static_cast<size_t>(table->rows) * table->columns);
  for (const FoundCell& cell : table->cells)
    for (int row = cell.row; row < cell.row + cell.rowSpan; ++row)
      for (int column = cell.column; column < cell.column + cell.columnSpan; ++column)
        isCovered[row * table->columns + column] = true;
  // With 3 columns, place 5 is row 1, column 2.
  for (int place = 0; place < std::ssize(isCovered); ++place)
    if (!isCovered[place])
      table->cells.push_back({place / table->columns, place % table->columns, 1, 1, false, {}, {}});
  // The new cells were appended behind all others.
  SortCells(table);
}

}  // namespace host
