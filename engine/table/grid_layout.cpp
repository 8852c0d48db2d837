#include "engine/table/grid_layout.h"

#include <algorithm>
#include <array>
#include <limits>
#include <utility>

#include "engine/content/rects.h"
#include "engine/table/content_geometry.h"
#include "engine/table/row_layout.h"
#include "engine/table/rulings.h"
#include "platform/interface/geometry.h"

namespace lumarch {

namespace {

/// Whether most cells stand left of the one before them, as in Hebrew and Arabic.
bool RunsFromRight(const CTableEditor_Table& table, const FloatMatrix& turn) {
  int steps = 0;
  for (const CTableEditor_RowItem& row : table.rows) {
    std::optional<float> previous;
    for (const CTableEditor_DataItem& cell : row.cells) {
      if (!HasExtent(cell.contentRect)) continue;
      const float place = GetCentre(MatrixTransformRect(turn, cell.contentRect)).x;
      if (previous) steps += place < *previous ? 1 : -1;
      previous = place;
    }
  }
  return steps > 0;
}

/// The space in which the table stands upright and its rows run from left to right, away from the axes.
struct UprightSpace {
  explicit UprightSpace(const CTableEditor_Table& table) {
    constexpr float kMargin = 100;
    constexpr std::array<float, 4> kCosines = {1, 0, -1, 0};
    const float cosine = kCosines[table.quarterTurns];
    const float sine = kCosines[(table.quarterTurns + 3) % 4];
    const FloatMatrix turn = {cosine, -sine, sine, cosine, 0, 0};
    const float side = RunsFromRight(table, turn) ? -1 : 1;
    fromPage = MatrixConcat(turn, {side, 0, 0, 1, 0, 0});
    const FloatRect turned = MatrixTransformRect(fromPage, table.contentRect);
    fromPage.e = kMargin - turned.left;
    fromPage.f = kMargin - turned.bottom;
    toPage = MatrixConcat({1, 0, 0, 1, -fromPage.e, -fromPage.f}, {side * cosine, side * sine, -sine, cosine, 0, 0});
  }

  FloatRect FromPage(const FloatRect& rect) const {
    return HasExtent(rect) ? MatrixTransformRect(fromPage, rect) : rect;
  }
  FloatRect ToPage(const FloatRect& rect) const { return MatrixTransformRect(toPage, rect); }

  FloatMatrix fromPage;
  FloatMatrix toPage;
};

/// Returns where the first ruling below the row's content lies; nothing when that is below the top of the next row.
std::optional<float> SnapRowBoundary(const FloatRect& row, const FloatRect& next,
                                     const std::vector<FloatRect>& rulings) {
  const auto isAbove = [&](const FloatRect& ruling) { return ruling.top > row.bottom; };
  const auto below = std::ranges::partition_point(rulings, isAbove);
  if (below == rulings.end() || next.top > below->bottom) return std::nullopt;
  return below->bottom;
}

/// Makes rows meet at the ruling between them. Without one they meet where the content of the lower row begins.
void LayoutRows(std::vector<GridBox>& rows, const FloatRect& table, const std::vector<FloatRect>& rulings) {
  for (GridBox& row : rows) row.grid = {table.left, row.content.bottom, table.right, row.content.top};
  for (size_t i = 0; i + 1 < rows.size(); ++i) {
    GridBox& row = rows[i];
    GridBox& next = rows[i + 1];
    // The table goes on in another column, or its rows are tagged out of order.
    if (next.content.bottom >= row.content.bottom && next.content.top >= row.grid.top) continue;
    const float unruled = next.content.top < row.content.top ? next.content.top : row.content.bottom;
    row.grid.bottom = next.grid.top = SnapRowBoundary(row.content, next.content, rulings).value_or(unruled);
  }
}

/// Returns a little less than the height of the lowest row. Shorter lines part no cells.
float GetShortestRuling(const std::vector<GridBox>& rows) {
  constexpr float kMargin = 3;
  float lowest = std::numeric_limits<float>::max();
  for (const GridBox& row : rows)
    if (const float height = FloatRectHeight(row.content); height > 0) lowest = std::min(lowest, height);
  return lowest - kMargin;
}

/// Returns the box of the row's content, without cells that span several rows: their text may stand anywhere in them.
FloatRect GetOwnContent(const CTableEditor_RowItem& row) {
  FloatRect own;
  for (const CTableEditor_DataItem& cell : row.cells)
    if (cell.endRow == row.rowIndex + 1) own = FloatRectUnion(own, cell.contentRect);
  return HasExtent(own) ? own : row.contentRect;
}

using Cells = std::vector<CTableEditor_DataItem*>;

/// Whether the row has a cell of its own where one from above claims to reach into it: below its text, or anywhere when
/// the row `isFull` without it. A cell that begins behind the middle of the text above may stand in the next column.
bool IsTaken(const CTableEditor_DataItem& above, const CTableEditor_RowItem& row, bool isFull,
             const UprightSpace& space) {
  const FloatRect text = space.FromPage(above.contentRect);
  const float left = isFull ? above.gridRect.left : text.left;
  const float middle = GetCentre(text).x;
  return std::ranges::any_of(row.cells, [&](const CTableEditor_DataItem& cell) {
    const FloatRect own = space.FromPage(cell.contentRect);
    const float ownMiddle = GetCentre(own).x;
    return own.left < middle && left < ownMiddle && ownMiddle < above.gridRect.right;
  });
}

/// The cells of the row and those that reach into it from above, from left to right.
Cells GetCellsIn(CTableEditor_RowItem& row, const Cells& above, size_t columns, const UprightSpace& space) {
  Cells cells;
  for (CTableEditor_DataItem* cell : above)
    if (cell->endRow > row.rowIndex) cells.push_back(cell);
  const bool isFull = cells.size() + row.cells.size() > columns;
  std::erase_if(cells, [&](const CTableEditor_DataItem* cell) { return IsTaken(*cell, row, isFull, space); });
  for (CTableEditor_DataItem& cell : row.cells) cells.push_back(&cell);
  std::ranges::stable_sort(cells, {}, &CTableEditor_DataItem::gridColumn);
  // Browsers tag no empty cells, so what stands left of a tall cell may be counted behind it.
  const auto getLeft = [&](size_t i) { return space.FromPage(cells[i]->contentRect).left; };
  for (size_t i = 2; i < cells.size(); ++i)
    if (getLeft(i - 2) < getLeft(i) && getLeft(i) < getLeft(i - 1)) std::swap(cells[i - 1], cells[i]);
  return cells;
}

}  // namespace

void EnsureGridLayout(CTableEditor_Table& table, QPD_Page* page) {
  if (table.isLaidOut) return;
  ComputeContentGeometry(table, page);
  const UprightSpace space(table);
  FloatRect area = space.FromPage(table.contentRect);
  const Rulings rulings = CollectRulings(page, space.fromPage, area);
  // The table is as wide as the lines between its rows, whatever is written in the cells.
  for (const FloatRect& ruling : rulings.horizontal) {
    area.left = std::min(area.left, ruling.left);
    area.right = std::max(area.right, ruling.right);
  }

  std::vector<GridBox> rows;
  for (const CTableEditor_RowItem& row : table.rows)
    if (HasExtent(row.contentRect)) rows.push_back({space.FromPage(GetOwnContent(row)), {}});
  LayoutRows(rows, area, rulings.horizontal);

  const RowLayout layout(area, rulings.vertical, GetShortestRuling(rows));
  auto box = rows.begin();
  size_t columns = 0;
  for (const CTableEditor_RowItem& row : table.rows) columns = std::max(columns, row.cells.size());
  Cells above;
  for (CTableEditor_RowItem& row : table.rows) {
    if (!HasExtent(row.contentRect)) continue;
    const Cells cells = GetCellsIn(row, above, columns, space);
    std::vector<GridBox> boxes;
    for (const CTableEditor_DataItem* cell : cells) boxes.push_back({space.FromPage(cell->contentRect), {}});
    layout.LayoutCells(box->grid, boxes);
    for (size_t i = 0; i < cells.size(); ++i) {
      const bool isFromAbove = std::ranges::find(above, cells[i]) != above.end();
      FloatRect& grid = cells[i]->gridRect;
      if (!isFromAbove) grid = boxes[i].grid;
      // The narrowest row tells where the next cell begins.
      grid = {std::max(grid.left, boxes[i].grid.left), std::min(grid.bottom, boxes[i].grid.bottom),
              std::min(grid.right, boxes[i].grid.right), grid.top};
    }
    row.gridRect = space.ToPage(box++->grid);
    above = cells;
  }
  for (CTableEditor_RowItem& row : table.rows)
    for (CTableEditor_DataItem& cell : row.cells)
      if (row.IsDrawn()) cell.gridRect = space.ToPage(cell.gridRect);
  table.isLaidOut = true;
}

}  // namespace lumarch
