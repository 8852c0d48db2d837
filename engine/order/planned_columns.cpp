#include "engine/order/planned_columns.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

int CountMostColumns(const std::vector<PlannedRow>& rows) {
  int most = 0;
  for (const PlannedRow& row : rows) most = std::max(most, CountColumns(row));
  return most;
}

/// For each of the rows' columns the one that has its content now; empty where that is not the same in all rows. Those
/// in which nothing stands, as a field that a browser has only drawn makes them, are taken for a part of the one
/// before.
std::vector<int> FindFormerColumns(CTagTree& tree, const Node& table, QPD_Page* page,
                                   const std::vector<PlannedRow>& rows) {
  const std::map<Node, int> known = FindColumnsOfCells(tree, table);
  constexpr int kUnknown = -1;
  std::vector<int> columns(CountMostColumns(rows), kUnknown);
  std::set<int> filled;
  for (const PlannedRow& row : rows) {
    int column = 0;
    for (const PlannedCell& cell : row.cells) {
      if (cell.shape.rowSpan > 1) return {};
      const auto former = known.find(FindFormerCell(tree, page, cell));
      if (former != known.end()) {
        if (columns[column] != kUnknown && columns[column] != former->second) return {};
        columns[column] = former->second;
      }
      if (cell.IsFilled()) filled.insert(column);
      column += cell.shape.columnSpan;
    }
  }
  int last = kUnknown;
  for (size_t i = 0; i < columns.size(); ++i) {
    if (!filled.contains(static_cast<int>(i))) {
      columns[i] = last;
    } else if (columns[i] <= last) {
      return {};
    } else {
      last = columns[i];
    }
  }
  return last == kUnknown ? std::vector<int>() : columns;
}

/// `places`: where each column comes to stand, and the end of the table.
void SpreadCells(const std::vector<int>& places, PlannedRow& row) {
  std::vector<PlannedCell> cells;
  int column = 0, end = 0;
  const auto leaveEmpty = [&](int next) {
    for (; end < next; ++end) cells.emplace_back();
  };
  for (PlannedCell& cell : row.cells) {
    const int first = places[column];
    column += cell.shape.columnSpan;
    if (first < end) continue;
    leaveEmpty(first);
    // A title stands over all columns. Where the others are empty on the page, there is only one, and nothing above it.
    const bool isTitle = row.cells.size() == 1 && column > 1 && column + 1 == std::ssize(places);
    end = isTitle ? places.back() : places[column - 1] + 1;
    cell.shape.columnSpan = end - first;
    cells.push_back(std::move(cell));
  }
  leaveEmpty(places.back());
  row.cells = std::move(cells);
}

}  // namespace

Node FindFormerCell(CTagTree& tree, QPD_Page* page, const PlannedCell& cell) {
  ContentPieces pieces = cell.pieces;
  for (const ContentPieces& figure : cell.figures) std::ranges::copy(figure, std::back_inserter(pieces));
  for (const Node& reference : FindReferencesTo(tree, page, pieces))
    if (const Node former = FindCellAround(reference)) return former;
  return nullptr;
}

bool TakeColumnsOf(CTagTree& tree, const Node& table, QPD_Page* page, std::vector<PlannedRow>& rows) {
  const int columns = CountColumns(table);
  if (CountMostColumns(rows) == columns) return true;
  std::vector<int> places = FindFormerColumns(tree, table, page, rows);
  if (places.empty() || places.back() >= columns) return false;
  places.push_back(columns);
  for (PlannedRow& row : rows) SpreadCells(places, row);
  return true;
}

}  // namespace lumarch
