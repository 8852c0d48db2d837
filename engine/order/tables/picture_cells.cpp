/*
 * Gives a picture to the first filled row whose middle lies within the height of the picture. The
 * reading direction of that row then tells which text comes before the picture.
 */
#include "engine/order/tables/picture_cells.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "platform/interface/geometry.h"

namespace lumarch {

namespace {

FloatRect GetBox(const PlannedCell& cell) {
  FloatRect box = GetBox(cell.pieces);
  for (const ContentPieces& figure : cell.figures) box = FloatRectUnion(box, GetBox(figure));
  return box;
}

bool IsFilled(const PlannedCell& cell) { return !cell.pieces.empty() || !cell.figures.empty(); }

/// Whether the cells follow each other from the right, as in Arabic and Hebrew.
bool BeginsAtRight(const std::vector<PlannedCell>& cells) {
  const auto first = std::ranges::find_if(cells, IsFilled);
  const auto last = std::find_if(cells.rbegin(), cells.rend(), IsFilled);
  // Needs at least one filled cell. With just one, both centres are equal and the row counts as
  // running from the left.
  return GetCentre(GetBox(*first)).x > GetCentre(GetBox(*last)).x;
}

}  // namespace

bool PutBesideTexts(const ContentPiece& picture, std::vector<PlannedRow>& rows) {
  const auto isBeside = [&](const PlannedRow& row) {
    const float height = GetCentre(row.rect).y;
    return height > picture.rect.bottom && height < picture.rect.top && std::ranges::any_of(row.cells, IsFilled);
  };
  const auto row = std::ranges::find_if(rows, isBeside);
  if (row == rows.end()) return false;
  std::vector<PlannedCell>& cells = row->cells;
  const bool beginsAtRight = BeginsAtRight(cells);
  const auto isBefore = [&](const PlannedCell& cell) {
    return IsFilled(cell) && (GetCentre(GetBox(cell)).x > GetCentre(picture.rect).x) == beginsAtRight;
  };
  const auto before = std::find_if(cells.rbegin(), cells.rend(), isBefore);
  const bool isFirst = before == cells.rend();
  auto cell = isFirst ? std::ranges::find_if(cells, IsFilled) : before.base() - 1;
  // Looks one cell further on, or one back if the picture precedes all texts. With text at 100, an
  // empty cell and text at 300, a picture at 200 takes the empty cell, and one at 350 joins the
  // last text.
  const auto beside = isFirst ? cell - (cell != cells.begin()) : cell + (cell + 1 != cells.end());
  if (!IsFilled(*beside)) cell = beside;
  cell->figures.push_back({picture});
  return true;
}

}  // namespace lumarch
