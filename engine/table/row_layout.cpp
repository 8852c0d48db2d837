#include "engine/table/row_layout.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "platform/interface/geometry.h"

namespace lumarch {

namespace {

constexpr float kTolerance = 2;

bool IsKnown(float side) { return side > 0; }

bool IsWithinColumnOf(const FloatRect& column, const FloatRect& box) {
  return column.left - kTolerance <= box.left && box.right <= column.right + kTolerance;
}

/// Gives the cells equal widths between `left` and `right`.
void DistributeEmptyCells(std::span<GridBox> cells, float left, float right) {
  const float width = std::max(right - left, 0.0F) / static_cast<float>(cells.size());
  for (GridBox& cell : cells) {
    cell.grid.left = left;
    cell.grid.right = left += width;
  }
}

void JoinNeighbours(GridBox& previous, GridBox& cell) {
  if (!IsWithinColumnOf(previous.grid, cell.content) && IsWithinColumnOf(cell.content, previous.grid)) {
    cell.grid.left = previous.grid.right;
  } else if (IsWithinColumnOf(previous.grid, cell.content)) {
    previous.grid.right = cell.grid.left;
  } else {
    previous.grid.right = std::max(previous.grid.right, cell.grid.left);
  }
}

}  // namespace

/// Returns the ruling at that edge of the cell: the last one that does not lie right of where the content begins, or
/// the first beyond its end.
std::optional<float> RowLayout::SnapCellEdge(const GridBox& cell, Edge edge) const {
  FloatRect content = cell.content;
  if (!HasExtent(content)) {
    if (!IsKnown(cell.grid.left)) return std::nullopt;
    content = cell.grid;
    content.right += kTolerance;
  }
  const FloatRect line = {table_.left, content.bottom, table_.right, content.top};
  std::optional<float> left;
  for (const FloatRect& ruling : rulings_) {
    const FloatRect wide = FloatRectInflate(ruling, kTolerance, 0);
    if (FloatRectContains(content, wide) || FloatRectHeight(wide) < shortestRuling_ || !Meet(wide, line)) continue;
    if (edge == Edge::kRight && content.right < ruling.right) return ruling.left;
    if (edge == Edge::kLeft && content.left >= ruling.left) left = ruling.left;
  }
  return left;
}

void RowLayout::LayoutCells(const FloatRect& row, std::vector<GridBox>& cells) const {
  std::optional<float> nextLeft;
  bool lacksRulings = false;
  GridBox* previous = nullptr;
  for (GridBox& cell : cells) {
    cell.grid = {0, row.bottom, 0, row.top};
    if (previous && previous->grid.left < cell.content.left && cell.content.left < previous->grid.right) {
      previous->grid.right = cell.content.left;
      if (nextLeft) nextLeft = cell.content.left;
    }
    cell.grid.left = previous ? nextLeft.value_or(0) : SnapCellEdge(cell, Edge::kLeft).value_or(table_.left);
    cell.grid.right = cell.grid.left;
    if (&cell == &cells.back()) {
      CloseRow(cell, previous);
      lacksRulings |= !IsKnown(cell.grid.left);
    } else {
      nextLeft = SnapCellEdge(cell, Edge::kRight);
      cell.grid.right = nextLeft.value_or(cell.grid.right);
      lacksRulings |= !nextLeft;
    }
    previous = &cell;
  }
  if (lacksRulings) LayoutCellsWithoutRulings(cells);
}

/// Ends the last cell where the table ends. A cell that lies left of the one before it ends at the next ruling, or
/// where that other cell begins.
void RowLayout::CloseRow(GridBox& last, const GridBox* previous) const {
  if (!IsKnown(last.grid.left)) last.grid.left = last.content.left;
  const bool liesLeft = previous && IsKnown(last.grid.left) && previous->grid.left > last.grid.left;
  last.grid.right = liesLeft ? SnapCellEdge(last, Edge::kRight).value_or(previous->grid.left) : table_.right;
}

void RowLayout::LayoutCellsWithoutRulings(std::vector<GridBox>& cells) const {
  // The first of the empty cells that wait for the next cell with content.
  auto empty = cells.begin();
  const auto getLeftOfEmpty = [&] { return empty == cells.begin() ? table_.left : std::prev(empty)->grid.right; };
  for (auto cell = cells.begin(); cell != cells.end(); ++cell) {
    if (!HasExtent(cell->content)) continue;
    if (cell != cells.begin()) cell->grid.left = cell->content.left;
    if (cell != std::prev(cells.end())) cell->grid.right = cell->content.right;
    if (empty != cell) {
      DistributeEmptyCells({empty, cell}, getLeftOfEmpty(), cell->grid.left);
    } else if (cell != cells.begin()) {
      JoinNeighbours(*std::prev(cell), *cell);
    }
    empty = std::next(cell);
  }
  if (empty != cells.end()) DistributeEmptyCells({empty, cells.end()}, getLeftOfEmpty(), table_.right);
}

}  // namespace lumarch
