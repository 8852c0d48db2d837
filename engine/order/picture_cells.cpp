#include "engine/order/picture_cells.h"

#include <algorithm>
#include <functional>

#include "engine/content/rects.h"
#include "platform/interface/geometry.h"
#include "platform/interface/word_beside.h"

namespace lumarch {

namespace {

FloatRect GetBox(const PlannedCell& cell) {
  FloatRect box = GetBox(cell.pieces);
  for (const ContentPieces& figure : cell.figures) box = FloatRectUnion(box, GetBox(figure));
  return box;
}

/// Readers of Arabic and Hebrew begin at the right.
bool BeginsAtRight(const std::vector<PlannedCell>& cells) {
  const auto first = std::ranges::find_if(cells, &PlannedCell::IsFilled);
  const auto last = std::find_if(cells.rbegin(), cells.rend(), std::mem_fn(&PlannedCell::IsFilled));
  return GetCentre(GetBox(*first)).x > GetCentre(GetBox(*last)).x;
}

/// Within a line of words the picture is read where it stands. False when there is none around it.
bool PutIntoLine(const ContentPiece& picture, std::vector<PlannedCell>& cells) {
  const FloatPoint middle = GetCentre(picture.rect);
  const auto isInLine = [&](const ContentPiece& piece) {
    return piece.IsText() && StandsInLine(picture.rect, piece.rect);
  };
  const auto isOnLeft = [&](const ContentPiece& piece) { return GetCentre(piece.rect).x < middle.x; };
  for (PlannedCell& cell : cells) {
    const auto first = std::ranges::find_if(cell.pieces, isInLine);
    const auto next = std::find_if(first, cell.pieces.end(), [&](const ContentPiece& piece) {
      return isInLine(piece) && isOnLeft(piece) != isOnLeft(*first);
    });
    if (next == cell.pieces.end()) continue;
    cell.pieces.insert(next, picture);
    return true;
  }
  return false;
}

/// The one of the row that other rows have something in right above or below the piece; null without one.
PlannedCell* FindEmptyCell(const ContentPiece& piece, const std::vector<PlannedRow>& rows, PlannedRow& row) {
  for (size_t i = 0; i < row.cells.size(); ++i) {
    const auto sharesColumn = [&](const PlannedRow& other) {
      if (other.cells.size() != row.cells.size() || !other.cells[i].IsFilled()) return false;
      const FloatRect box = GetBox(other.cells[i]);
      return box.left < piece.rect.right && piece.rect.left < box.right;
    };
    if (!row.cells[i].IsFilled() && std::ranges::any_of(rows, sharesColumn)) return &row.cells[i];
  }
  return nullptr;
}

/// An empty one behind the text before it, or else that of the text.
PlannedCell& FindCellBeside(const ContentPiece& piece, std::vector<PlannedCell>& cells) {
  const bool beginsAtRight = BeginsAtRight(cells);
  const auto isBefore = [&](const PlannedCell& cell) {
    return cell.IsFilled() && (GetCentre(GetBox(cell)).x > GetCentre(piece.rect).x) == beginsAtRight;
  };
  const auto before = std::find_if(cells.rbegin(), cells.rend(), isBefore);
  const bool isFirst = before == cells.rend();
  const auto cell = isFirst ? std::ranges::find_if(cells, &PlannedCell::IsFilled) : before.base() - 1;
  const auto beside = isFirst ? cell - (cell != cells.begin()) : cell + (cell + 1 != cells.end());
  return beside->IsFilled() ? *cell : *beside;
}

}  // namespace

bool PutBesideTexts(const ContentPiece& piece, std::vector<PlannedRow>& rows) {
  // It may stand beside the first of many lines.
  const auto isBeside = [&](const PlannedRow& row) {
    return AreLevel(piece.rect, row.rect) && std::ranges::any_of(row.cells, &PlannedCell::IsFilled);
  };
  const auto row = std::ranges::find_if(rows, isBeside);
  if (row == rows.end()) return false;
  if (piece.annotation) {
    PlannedCell* empty = FindEmptyCell(piece, rows, *row);
    (empty ? *empty : FindCellBeside(piece, row->cells)).pieces.push_back(piece);
  } else if (!PutIntoLine(piece, row->cells)) {
    FindCellBeside(piece, row->cells).figures.push_back({piece});
  }
  return true;
}

}  // namespace lumarch
