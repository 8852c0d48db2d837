/*
 * Places the cells of a table row by where the columns stand on the page. The constructor turns
 * the column boxes into extents along one direction, with values that grow from column to column,
 * so that later steps need no cases for Arabic or turned tables. Arrange then tries the free
 * places from the last cell to the first, adds up what Misfit says, and takes the row with the
 * least sum.
 */
#include "platform/host/pdfua/column_places.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// A distance that reaches beyond any page.
constexpr double kFar = 1e6;

}  // namespace

ColumnPlaces::ColumnPlaces(const std::vector<FloatRect>& columns) {
  std::vector<FloatRect> known = columns;
  std::erase_if(known, IsEmpty);
  const auto countSteps = [&](Direction direction) {
    int steps = 0;
    for (size_t i = 1; i < known.size(); ++i)
      steps += Along(known[i - 1], direction).end <= Along(known[i], direction).start;
    return steps;
  };
  // On equal counts the first direction listed wins, so columns without known boxes run to the
  // right.
  direction_ =
      std::ranges::max({Direction::kRight, Direction::kLeft, Direction::kDown, Direction::kUp}, {}, countSteps);

  for (const FloatRect& box : columns) columns_.push_back(IsEmpty(box) ? Extent{-kFar, kFar} : Along(box, direction_));
  // An unknown column is put between its neighbours.
  for (size_t i = 1; i < columns.size(); ++i)
    if (IsEmpty(columns[i])) columns_[i].start = IsEmpty(columns[i - 1]) ? columns_[i - 1].start : columns_[i - 1].end;
  // Unknown columns in a row share the whole gap: two between 0 to 10 and 50 to 60 both get 10 to
  // 50.
  for (size_t i = columns.size(); i-- > 1;)
    if (IsEmpty(columns[i - 1])) columns_[i - 1].end = IsEmpty(columns[i]) ? columns_[i].end : columns_[i].start;
}

ColumnPlaces::Extent ColumnPlaces::Along(const FloatRect& box, Direction direction) {
  switch (direction) {
    case Direction::kRight:
      return {box.left, box.right};
    case Direction::kLeft:
      return {-box.right, -box.left};
    case Direction::kDown:
      return {-box.top, -box.bottom};
    case Direction::kUp:
      return {box.bottom, box.top};
  }
  return {};
}

std::vector<size_t> ColumnPlaces::Arrange(const std::vector<PlacedCell>& cells, const std::vector<size_t>& open) const {
  size_t start = 0;
  for (const PlacedCell& cell : cells) start += cell.columns;
  // The cells must not need more columns than are open, or this unsigned difference wraps around.
  const size_t spare = open.size() - start;
  // For each cell and each least number of columns that are left free before it: the best number, and how badly this
  // cell and all behind it fit then.
  std::vector<std::vector<size_t>> best(cells.size(), std::vector<size_t>(spare + 1));
  std::vector<double> misfits(spare + 1);
  for (size_t i = cells.size(); i-- > 0;) {
    start -= cells[i].columns;
    // This runs downwards because the entry for before + 1 must already include this cell.
    for (size_t before = spare + 1; before-- > 0;) {
      const size_t first = start + before;
      misfits[before] += Misfit(cells[i], open[first], open[first + cells[i].columns - 1]);
      best[i][before] = before;
      // A tie keeps the smaller number, which leaves the spare columns at the end.
      if (before == spare || misfits[before] <= misfits[before + 1]) continue;
      misfits[before] = misfits[before + 1];
      best[i][before] = best[i][before + 1];
    }
  }
  std::vector<size_t> starts;
  size_t before = 0;
  for (size_t i = 0; i < cells.size(); ++i) {
    before = best[i][before];
    // This is a position in open, not the number of a column.
    starts.push_back(start + before);
    start += cells[i].columns;
  }
  return starts;
}

double ColumnPlaces::Misfit(const PlacedCell& cell, size_t first, size_t last) const {
  if (cell.column) return *cell.column == first ? 0 : kFar;
  if (IsEmpty(cell.box)) return 0;
  const auto [start, end] = Along(cell.box, direction_);
  const double atStart = start - columns_[first].start;
  const double atEnd = end - columns_[last].end;
  // A cell from 140 to 160 in a column from 100 to 200 is 40 off at both ends, but 0 in the
  // middle.
  return std::min({std::abs(atStart), std::abs(atEnd), std::abs(atStart + atEnd) / 2});
}

}  // namespace host
