#include "engine/order/returned_rows.h"

#include <algorithm>
#include <iterator>

#include "engine/content/rects.h"
#include "engine/order/cell_at_point.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool HoldsOnlyFields(const PlannedRow& row) {
  return std::ranges::all_of(row.cells, [](const PlannedCell& cell) {
    return cell.figures.empty() && std::ranges::all_of(cell.pieces, &ContentPiece::annotation);
  });
}

/// Fields that stand beside the words of a row are not always recognised as a part of it.
void PutFieldsIntoTheirRows(std::vector<PlannedRow>& rows) {
  const auto reaches = [](const FloatRect& row, const FloatRect& other) {
    return row.bottom < GetCentre(other).y && GetCentre(other).y < row.top;
  };
  for (auto fields = rows.begin(); fields != rows.end();) {
    const auto isTheirs = [&](const PlannedRow& row) {
      return !HoldsOnlyFields(row) && reaches(fields->rect, row.rect) && reaches(row.rect, fields->rect);
    };
    const auto row = HoldsOnlyFields(*fields) ? std::ranges::find_if(rows, isTheirs) : rows.end();
    if (row == rows.end()) {
      ++fields;
      continue;
    }
    for (size_t i = 0; i < row->cells.size(); ++i)
      std::ranges::copy(fields->cells[i].pieces, std::back_inserter(row->cells[i].pieces));
    fields = rows.erase(fields);
  }
}

/// Empty ones, each of the type that the other row has there.
std::vector<PlannedCell> MakeCellsLike(const Node& row, int columns) {
  std::vector<PlannedCell> cells(columns);
  const ITagTree::Nodes known = GetCells(row);
  if (IsHeaderRow(row) || std::ssize(known) != columns) return cells;
  for (int i = 0; i < columns; ++i) cells[i].shape.type = GetCellType(*known[i]) == kHeaderCell ? u"TH" : u"TD";
  return cells;
}

}  // namespace

Node FindRowBelow(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const auto isText = [](const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); };
  const auto first = std::ranges::find_if(pieces, isText);
  if (first == pieces.end() || !FindReferencesTo(tree, page, pieces).empty()) return nullptr;
  FloatRect box;
  for (const ContentPiece& piece : pieces)
    if (isText(piece)) box = FloatRectUnion(box, piece.rect);
  const CellPlace place = FindCellAt(tree, {page, first->list, first->position}, box);
  return place.cell ? nullptr : place.rowBelow;
}

bool TakeColumnsAround(CTagTree& tree, QPD_Page* page, const Node& rowBelow, std::vector<PlannedRow>& rows) {
  const auto hasColumns = [](const PlannedRow& row) {
    return std::ranges::count_if(row.cells, &PlannedCell::IsFilled) > 1;
  };
  if (std::ranges::none_of(rows, hasColumns)) return false;
  const Node table = FindTableOfRow(rowBelow);
  const int columns = CountColumns(table);
  const ColumnPlaces places(tree.GetDocument(), page, table);
  for (PlannedRow& row : rows) {
    std::vector<PlannedCell> cells = MakeCellsLike(rowBelow, columns);
    for (const PlannedCell& cell : row.cells) {
      // Close columns may have become one, and words may reach further than their column.
      int column = -1;
      const auto findCell = [&](const ContentPiece& piece) -> PlannedCell& {
        const ColumnPlaces::Place place = places.Find(piece.rect);
        if (column < 0 || place.isInside) column = std::clamp(place.column, 0, columns - 1);
        return cells[column];
      };
      for (const ContentPiece& piece : cell.pieces) findCell(piece).pieces.push_back(piece);
      for (const ContentPieces& figure : cell.figures) findCell(figure.front()).figures.push_back(figure);
    }
    for (PlannedCell& cell : cells)
      if (!cell.IsFilled()) cell.shape.type = u"TD";
    row.cells = std::move(cells);
    row.group.clear();
  }
  PutFieldsIntoTheirRows(rows);
  return true;
}

std::vector<std::pair<Node, ContentPieces>> ShareOutAmongCells(CTagTree& tree, QPD_Page* page,
                                                               const ContentPieces& pieces) {
  ContentPieces shown;
  std::ranges::copy_if(pieces, std::back_inserter(shown), [](const ContentPiece& piece) {
    return !piece.annotation && !IsBlankText(piece) && !IsPath(piece);
  });
  // One text that runs across cells has to be cut for all of them at once.
  if (shown.size() < 2 || std::ranges::any_of(shown, IsPartOfText)) return {};
  if (!FindReferencesTo(tree, page, pieces).empty()) return {};
  std::vector<FloatRect> places;
  for (const ContentPiece& piece : shown) places.push_back(piece.rect);
  const ITagTree::Nodes cells = FindEmptyCells(tree, {page, shown[0].list, shown[0].position}, places);
  std::vector<std::pair<Node, ContentPieces>> shares;
  for (size_t i = 0; i < cells.size(); ++i) {
    const auto known = std::ranges::find(shares, cells[i], &std::pair<Node, ContentPieces>::first);
    if (known == shares.end()) {
      shares.push_back({cells[i], {shown[i]}});
    } else {
      known->second.push_back(shown[i]);
    }
  }
  if (shares.size() < 2) shares.clear();
  return shares;
}

}  // namespace lumarch
