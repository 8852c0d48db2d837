/*
 * Brings content that has lost its table back towards the rows and cells of a tagged one.
 * FindRowsAround looks up the table rows next to such content. TakeColumnsAround works from that
 * result and spreads planned rows over the columns of the same table. ShareOutAmongCells goes
 * straight to cells that are empty now, and asks FindRowsAround only about the pieces that fit
 * none of them. Results come back as rows, as pieces by cell, or in the rewritten plan.
 */
#include "engine/order/returned_rows.h"

#include <algorithm>
#include <iterator>

#include "engine/content/rects.h"
#include "engine/order/page_references.h"
#include "engine/order/table_grid.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool HoldsOnlyFields(const PlannedRow& row) { return std::ranges::all_of(row.cells, &PlannedCell::HoldsOnlyFields); }

/// Fields that stand beside the words of a row are not always recognised as a part of it.
void PutFieldsIntoTheirRows(std::vector<PlannedRow>& rows) {
  const auto reaches = [](const FloatRect& row, const FloatRect& other) {
    return row.bottom < GetCentre(other).y && GetCentre(other).y < row.top;
  };
  // There is no step forward after a merge, since erase already gives the row that follows.
  for (auto fields = rows.begin(); fields != rows.end();) {
    // Each row has to reach the centre of the other. Words from 100 to 112 and a field from 102 to
    // 116 belong together, as the centres 106 and 109 lie within both. A field from 110 to 130 has
    // its centre at 120 and stays a row of its own.
    const auto isTheirs = [&](const PlannedRow& row) {
      return !HoldsOnlyFields(row) && reaches(fields->rect, row.rect) && reaches(row.rect, fields->rect);
    };
    const auto row = HoldsOnlyFields(*fields) ? std::ranges::find_if(rows, isTheirs) : rows.end();
    if (row == rows.end()) {
      ++fields;
      continue;
    }
    // Both rows need the same number of cells, as the index of the one is used for the other.
    for (size_t i = 0; i < row->cells.size(); ++i)
      std::ranges::copy(fields->cells[i].pieces, std::back_inserter(row->cells[i].pieces));
    fields = rows.erase(fields);
  }
}

// A single filled cell may be just a title, but a field in it makes it a row of a form.
bool HasColumns(const PlannedRow& row) {
  const auto holdsField = [](const PlannedCell& cell) { return HoldsField(cell.pieces); };
  return row.CountFilledCells() > 1 || std::ranges::any_of(row.cells, holdsField);
}

/// Empty ones, each of the type that the other row has there.
std::vector<PlannedCell> MakeCellsLike(const Node& row, int columns) {
  std::vector<PlannedCell> cells(columns);
  const ITagTree::Nodes known = GetCells(row);
  // The cells of a header row say nothing of the types in other rows, and with another number of
  // cells the places do not match. The types stay open then.
  if (IsHeaderRow(row) || std::ssize(known) != columns) return cells;
  for (int i = 0; i < columns; ++i) cells[i].shape.type = GetCellType(*known[i]) == kHeaderCell ? u"TH" : u"TD";
  return cells;
}

using Shares = std::vector<std::pair<Node, ContentPieces>>;

// The cells stay in the order in which they were first met.
void AddTo(Shares& shares, const Node& cell, const ContentPiece& piece) {
  const auto known = std::ranges::find(shares, cell, &Shares::value_type::first);
  known == shares.end() ? shares.push_back({cell, {piece}}) : known->second.push_back(piece);
}

/// That of the words that the piece is the next line of; empty without them.
Node FindCellRightAbove(const Shares& shares, const ContentPiece& piece) {
  const float height = piece.rect.top - piece.rect.bottom;
  for (const auto& [cell, pieces] : shares)
    for (const ContentPiece& other : pieces)
      if (GetCentre(other.rect).y > GetCentre(piece.rect).y && GetGap(other.rect, piece.rect) < height / 2) return cell;
  return nullptr;
}

/// Without blanks and borders: a frame often touches those of the cells beside.
ContentPieces FindShown(const ContentPieces& pieces) {
  ContentPieces shown;
  std::ranges::copy_if(pieces, std::back_inserter(shown), [](const ContentPiece& piece) {
    return piece.annotation ? IsWidgetAnnotation(piece.annotation) : !IsBlankText(piece) && !IsPath(piece);
  });
  return shown;
}

// One piece that is tagged inside a table is enough.
bool AreInTable(CTagTree& tree, QPD_Page* page, const ContentPieces& shown) {
  return std::ranges::any_of(FindReferencesTo(tree, page, shown),
                             [](const Node& reference) { return FindAround(reference, {u"Table"}) != nullptr; });
}

}  // namespace

TableGrid::RowsAround FindRowsAround(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const auto isText = [](const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); };
  const auto first = std::ranges::find_if(pieces, isText);
  if (first == pieces.end() || AreInTable(tree, page, FindShown(pieces))) return {};
  // Pictures do not widen the box, so the place is that of the words and fields alone.
  FloatRect box;
  for (const ContentPiece& piece : pieces)
    if (isText(piece) || IsWidgetAnnotation(piece.annotation)) box = FloatRectUnion(box, piece.rect);
  const auto grid = TableGrid::FindAround(tree, {page, first->list, first->position}, box);
  return !grid || grid->FindCell(box) ? TableGrid::RowsAround() : grid->FindRowsAround(box);
}

bool TakeColumnsAround(CTagTree& tree, QPD_Page* page, const TableGrid::RowsAround& around,
                       std::vector<PlannedRow>& rows) {
  if (std::ranges::none_of(rows, HasColumns)) return false;
  // One of the two must be set, as the table is found through it. Where both are, the row below
  // gives the cell types.
  const Node like = around.below ? around.below : around.above;
  const Node table = FindTableOfRow(like);
  const int columns = CountColumns(table);
  const TableGrid grid(tree.GetDocument(), page, table);
  for (PlannedRow& row : rows) {
    std::vector<PlannedCell> cells = MakeCellsLike(like, columns);
    // A line of text above or below the table runs across its columns.
    const bool mayBeLine = row.CountFilledCells() == 1;
    for (const PlannedCell& cell : row.cells) {
      // Close columns may have become one, and words may reach further than their column.
      int column = -1;
      FloatRect last;
      const auto findCell = [&](const ContentPiece& piece) -> PlannedCell& {
        const TableGrid::ColumnPlace place = grid.FindColumn(piece.rect);
        // No edge of a column runs through a word.
        const float letter = piece.rect.top - piece.rect.bottom;
        // The limit is a tenth of the height, but the full height where the row has one filled
        // cell. At a height of 10, a gap of 6 keeps the words of a title together, but may part
        // those of a row with several cells.
        const bool goesOn = piece.IsText() && GetGap(last, piece.rect) < (mayBeLine ? letter : letter / 10);
        // The first piece goes by its own place, and so does an annotation. Any other piece
        // changes the column only when it lies inside one and does not go on from the text before;
        // else it stays with the piece before it. The clamp takes what stands beside the table
        // into the first or last column.
        if (column < 0 || (place.isInside && !goesOn) || piece.annotation)
          column = std::clamp(place.column, 0, columns - 1);
        last = piece.IsText() ? piece.rect : FloatRect();
        return cells[column];
      };
      for (const ContentPiece& piece : cell.pieces) findCell(piece).pieces.push_back(piece);
      for (const ContentPieces& figure : cell.figures) findCell(figure.front()).figures.push_back(figure);
    }
    // A type taken over from the neighbour, such as TH, counts only where something stands in the
    // cell.
    for (PlannedCell& cell : cells)
      if (!cell.IsFilled()) cell.shape.type = u"TD";
    row.cells = std::move(cells);
    row.group.clear();
  }
  // This has to wait until each row has one cell per column, because the merging goes by index.
  PutFieldsIntoTheirRows(rows);
  return true;
}

std::vector<std::pair<Node, ContentPieces>> ShareOutAmongCells(CTagTree& tree, QPD_Page* page,
                                                               const ContentPieces& pieces, ContentPieces& rest) {
  const ContentPieces shown = FindShown(pieces);
  // One text that runs across cells has to be cut for all of them at once.
  if (shown.size() < 2 || std::ranges::any_of(shown, IsPartOfText)) return {};
  if (AreInTable(tree, page, shown)) return {};
  // Content of the page is preferred to a field, as its list and position help to find the table.
  // With fields alone, the rectangle has to do.
  const auto object = std::ranges::find(shown, nullptr, &ContentPiece::annotation);
  auto grid = object == shown.end() ? TableGrid::FindAround(tree.GetDocument(), page, shown.front().rect)
                                    : TableGrid::FindAround(tree, {page, object->list, object->position}, object->rect);
  if (!grid) return {};
  grid->LearnColumns(shown);
  std::vector<std::pair<Node, ContentPieces>> shares;
  ContentPieces further;
  for (const ContentPiece& piece : shown) {
    const Node cell = grid->FindCell(piece.rect);
    // One piece on a filled cell ends the whole attempt, so nothing is mixed with what stands
    // there.
    if (cell && !grid->IsEmptyHere(cell)) return {};
    cell ? AddTo(shares, cell, piece) : further.push_back(piece);
  }
  // Further lines of a cell stand beside nothing.
  for (const ContentPiece& piece : further) {
    // A line that is found joins the shares at once. A third line can thus find its cell through
    // the second, if the pieces come from top to bottom.
    const Node cell = FindCellRightAbove(shares, piece);
    cell ? AddTo(shares, cell, piece) : rest.push_back(piece);
  }
  const TableGrid::RowsAround around = rest.empty() ? TableGrid::RowsAround() : FindRowsAround(tree, page, rest);
  const bool areRows = around.above && around.below && !around.areAtEnd;
  // What fits no cell must stand between two rows of the table, or nothing is shared out at all.
  // The rest may be filled by then, so it counts only together with a result that is not empty.
  if (shares.size() < 2 || (!rest.empty() && !areRows)) return {};
  return shares;
}

}  // namespace lumarch
