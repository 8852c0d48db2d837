#include "engine/order/tables/planned_columns.h"

#include <algorithm>
#include <functional>
#include <map>

#include "engine/order/places/cell_contents.h"
#include "engine/table/table_model.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

int CountMostColumns(const std::vector<PlannedRow>& rows) {
  int most = 0;
  for (const PlannedRow& row : rows) most = std::max(most, CountColumns(row));
  return most;
}

/// Returns the column where each cell on the page begins.
std::map<Node, int> FindColumns(const TaggedPage& page, const Node& table) {
  std::map<Node, int> columns;
  const TableParts parts = BuildTableModel(page.tree.GetDocument(), table);
  const auto part = parts.find(page.index);
  if (part == parts.end()) return {};
  for (const CTableEditor_RowItem& row : part->second.rows)
    for (const CTableEditor_DataItem& cell : row.cells) columns.emplace(cell.element, cell.gridColumn);
  return columns;
}

/// Returns for each column of the rows the one that has its content now. Empty when that is not the same in all rows.
std::vector<int> FindFormerColumns(const TaggedPage& page, const Node& table, const std::vector<PlannedRow>& rows) {
  const std::map<Node, int> known = FindColumns(page, table);
  constexpr int kUnknown = -1;
  std::vector<int> columns(CountMostColumns(rows), kUnknown);
  for (const PlannedRow& row : rows) {
    int column = 0;
    for (const PlannedCell& cell : row.cells) {
      if (cell.shape.rowSpan > 1) return {};
      const auto former = known.find(FindFormerCell(page, cell));
      if (former != known.end()) {
        if (columns[column] != kUnknown && columns[column] != former->second) return {};
        columns[column] = former->second;
      }
      column += cell.shape.columnSpan;
    }
  }
  const bool areInOrder = std::ranges::adjacent_find(columns, std::greater_equal()) == columns.end();
  return areInOrder && !columns.empty() && columns.front() != kUnknown ? columns : std::vector<int>();
}

/// Puts the cells of the row into the columns of the table. `places` says where each of their columns comes to stand,
/// and where the table ends.
void SpreadCells(const std::vector<int>& places, PlannedRow& row) {
  std::vector<PlannedCell> cells;
  int column = 0, end = 0;
  const auto leaveEmpty = [&](int next) {
    for (; end < next; ++end) cells.emplace_back();
  };
  for (PlannedCell& cell : row.cells) {
    const int first = places[column];
    leaveEmpty(first);
    column += cell.shape.columnSpan;
    // A title stands over all columns.
    const bool isTitle = row.cells.size() == 1 && column + 1 == std::ssize(places);
    end = isTitle ? places.back() : places[column - 1] + 1;
    cell.shape.columnSpan = end - first;
    cells.push_back(std::move(cell));
  }
  leaveEmpty(places.back());
  row.cells = std::move(cells);
}

}  // namespace

Node FindFormerCell(const TaggedPage& page, const PlannedCell& cell) {
  std::vector<PageObjectLocation> objects;
  const auto add = [&](const ContentPieces& pieces) {
    for (const ContentPiece& piece : pieces)
      if (!piece.annotation) objects.push_back(piece.GetLocation(page));
  };
  add(cell.pieces);
  for (const ContentPieces& figure : cell.figures) add(figure);
  return FindCellOf(page.tree, objects);
}

bool TakeColumnsOf(const TaggedPage& page, const Node& table, std::vector<PlannedRow>& rows) {
  const int columns = CountColumns(table);
  if (CountMostColumns(rows) == columns) return true;
  std::vector<int> places = FindFormerColumns(page, table, rows);
  if (places.empty() || places.back() >= columns) return false;
  places.push_back(columns);
  for (PlannedRow& row : rows) SpreadCells(places, row);
  return true;
}

}  // namespace lumarch
