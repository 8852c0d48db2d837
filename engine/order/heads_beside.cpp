/*
 * Tells whether a row would be a head if it stood with the rest of its table on the page. The
 * constructor plans the table's content and the added pieces as one framed table, and Contain
 * looks up the row there by an object that both hold. Without a plan there are no rows, so the
 * answer is no.
 */
#include "engine/order/heads_beside.h"

#include <algorithm>

#include "engine/order/chosen_rows.h"
#include "engine/order/framed_table.h"

namespace lumarch {

namespace {

bool HoldsObject(const PlannedRow& row, const ContentPiece& wanted) {
  return std::ranges::any_of(row.cells, [&](const PlannedCell& cell) {
    return std::ranges::any_of(cell.pieces, [&](const ContentPiece& piece) {
      // Position in the list is the identity, so the objects must not move between the constructor
      // and this lookup.
      return !piece.annotation && piece.list == wanted.list && piece.position == wanted.position;
    });
  });
}

}  // namespace

HeadsBeside::HeadsBeside(CTagTree& tree, QPD_Page* page, const ITagTree::Node& table, const ContentPieces& pieces) {
  ContentPieces all = CollectContent(tree, page, table);
  std::ranges::copy(pieces, std::back_inserter(all));
  if (const auto seen = PlanFramedTable(tree.GetDocument(), page, all)) rows_ = seen->rows;
}

bool HeadsBeside::Contain(const PlannedRow& row) const {
  // One cell alone is a title.
  if (row.CountFilledCells() < 2) return false;
  const auto cell = std::ranges::find_if(row.cells, [](const PlannedCell& one) { return !one.pieces.empty(); });
  if (cell == row.cells.end()) return false;
  // One object is enough to find the row, even where the common plan has divided its cells
  // differently.
  const auto holdsCell = [&](const PlannedRow& seen) { return HoldsObject(seen, cell->pieces.front()); };
  const auto seen = std::ranges::find_if(rows_, holdsCell);
  return seen != rows_.end() && IsHead(*seen);
}

}  // namespace lumarch
