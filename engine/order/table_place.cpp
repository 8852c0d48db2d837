/*
 * Decides where content goes in the structure of a tagged table, and makes room for it there.
 * FindPlaceInTable starts from the cell that the content's tags are in or, without tags, from what
 * TableGrid finds at its position; OpenCell then adds a row if no cell fits. PartByCells shares a
 * selection out among cells before that and leaves the tree alone. DissolveWholeTable and
 * FindPlaceAmongRows serve content that leaves its cells, the first by moving everything out in
 * front of the table, the second by finding a place before, behind or between its rows.
 */
#include "engine/order/table_place.h"

#include <algorithm>
#include <functional>

#include "engine/content/rects.h"
#include "engine/order/chosen_rows.h"
#include "engine/order/content_piece.h"
#include "engine/order/former_cells.h"
#include "engine/order/page_references.h"
#include "engine/order/sentence_place.h"
#include "engine/order/structure_place.h"
#include "engine/order/table_grid.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// The table says nothing but what the references, all of them in its cells, lead to. It is none then.
bool AreAllOfTable(CTagTree& tree, QPD_Page* page, const Nodes& references) {
  // The list must not be empty and its first reference must be in a cell. The callers see to both.
  const Node table = FindTableOfRow(FindCellAround(references.front())->GetParentNode());
  return table && PageReferences(tree, page).ConsistsOf(table, {references.begin(), references.end()});
}

/// Empty where the references are in several cells or in none, or all of a table.
Node FindOnlyCell(CTagTree& tree, QPD_Page* page, const Nodes& references) {
  const Node cell = FindCellAround(references.front());
  const auto isInCell = [&](const Node& reference) { return IsWithin(reference, cell); };
  // The test for a cell comes first, so that isInCell is not asked about an empty one.
  if (!cell || !std::ranges::all_of(references, isInCell)) return nullptr;
  return AreAllOfTable(tree, page, references) ? nullptr : cell;
}

// Looks at all depths below the element, but not at the element itself.
bool HoldsFigure(const Node& element) {
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (IsOfType(kid, {u"Figure"}) || HoldsFigure(kid)) return true;
  return false;
}

/// Word processors set pictures side by side in a table, and what they show in the row below.
bool StandsByPicture(const Node& cell) {
  const ITagTree::Nodes rows = CollectRows(FindTableOfRow(cell->GetParentNode())),
                        own = GetCells(cell->GetParentNode());
  const auto place = std::ranges::find(own, cell) - own.begin();
  const auto row = std::ranges::find(rows, cell->GetParentNode());
  const auto isPicture = [&](const Node& other) {
    const ITagTree::Nodes cells = GetCells(other);
    // Cells are matched by their position in the row, which only fits if both rows have equally
    // many. The second of two captions is compared with the second cell of the row above and of
    // the row below.
    return cells.size() > 1 && cells.size() == own.size() && HoldsFigure(cells[place]);
  };
  return row != rows.end() &&
         ((row != rows.begin() && isPicture(row[-1])) || (row + 1 != rows.end() && isPicture(row[1])));
}

}  // namespace

// If there is nothing but lines they all stay, so a list that had objects never becomes empty.
// FindPlaceInTable relies on that when it takes the first one.
std::vector<PageObjectLocation> LeaveLinesOut(std::vector<PageObjectLocation> objects) {
  const auto isLine = [](const PageObjectLocation& object) { return IsPath(MakePiece(object, {})); };
  if (!std::ranges::all_of(objects, isLine)) std::erase_if(objects, isLine);
  return objects;
}

CellPlace FindCellAt(CTagTree& tree, const PageObjectLocation& object, const FloatRect& box) {
  const auto grid = TableGrid::FindAround(tree, object, box);
  if (!grid) return {};
  if (const Node cell = grid->FindCell(box)) return {cell, {}};
  // A further line of a cell stands beside nothing.
  const Node text = FindTextAround(tree, object);
  // The text may be in a cell of another table, which must not be taken for one of this grid.
  if (const Node cell = text ? FindCellAround(text) : nullptr; cell && IsWithin(cell, grid->GetTable()))
    return {cell, {}};
  return {nullptr, grid->FindRowsAround(box)};
}

TagNodeInsertPos FindPlaceOfRow(const TableGrid::RowsAround& rows) {
  const Node &above = rows.above, &below = rows.below;
  // The new row goes in front of the one below, under the same parent. Where that one keeps its
  // place there is no position at all, not even behind the row above, since that is only used when
  // nothing follows.
  if (below && !KeepsItsPlace(below)) return {below->GetParentNode(), below->GetPrevSibling(), nullptr};
  return above && !below ? TagNodeInsertPos{above->GetParentNode(), above, nullptr} : TagNodeInsertPos();
}

// Changes the tree only if there is no cell yet but a place for a row. Gives back an empty node if
// there is neither.
Node OpenCell(CTagTree& tree, const CellPlace& place) {
  const TagNodeInsertPos behind = FindPlaceOfRow(place.rows);
  if (place.cell || !behind.parent) return place.cell;
  // Counted before the new row is in the tree. Its single cell reaches over all columns, so that
  // the row is as wide as the others.
  const int columns = CountColumns(FindTableOfRow(place.rows.below ? place.rows.below : place.rows.above));
  const Node row = tree.CreateNode({behind, u"", u"TR"});
  const Node cell = tree.CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
  if (columns > 1) cell->SetAttribute(kTableOwner, kColumnSpan, PDFNumberNewInteger(columns));
  return cell;
}

// Gives one part for each cell, and one for each picture that needs a row of its own. Wherever the
// pieces cannot be shared out like that, they all stay together in a single part.
std::vector<ContentPieces> PartByCells(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const auto isPicture = [](const ContentPiece& piece) { return !piece.IsText() && !IsPath(piece); };
  if (std::ranges::none_of(pieces, isPicture)) return {pieces};
  std::vector<std::pair<Node, ContentPieces>> shares;
  std::vector<ContentPieces> parts;
  for (const ContentPiece& piece : pieces) {
    const PageObjectLocation object = {page, piece.list, piece.position};
    const Node reference = FindReferenceTo(tree, object);
    const CellPlace place = reference ? CellPlace{FindCellAround(reference), {}} : FindCellAt(tree, object, piece.rect);
    if (!place.cell) {
      // The rest of its row is in the background.
      if (!isPicture(piece) || !FindPlaceOfRow(place.rows).parent) return {pieces};
      parts.push_back({piece});
      continue;
    }
    // A list and not a map, so that the cells keep the order in which the pieces first lead to
    // them.
    auto share = std::ranges::find(shares, place.cell, &std::pair<Node, ContentPieces>::first);
    if (share == shares.end()) share = shares.insert(share, {place.cell, {}});
    share->second.push_back(piece);
  }
  const Nodes references = FindReferencesTo(tree, page, pieces);
  // Text and a picture in one cell make one share, which leaves nothing to part. One share and a
  // picture without a cell make two parts.
  if (shares.empty() || shares.size() + parts.size() < 2) return {pieces};
  if (!references.empty() && AreAllOfTable(tree, page, references)) return {pieces};
  for (auto& [cell, share] : shares) parts.push_back(std::move(share));
  return parts;
}

void DissolveWholeTable(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  Nodes references = FindReferencesTo(tree, page, pieces);
  // The caption may be among them.
  std::erase_if(references, std::not_fn(FindCellAround));
  if (references.empty() || !AreAllOfTable(tree, page, references)) return;
  const Node table = FindTableOfRow(FindCellAround(references.front())->GetParentNode());
  // Each move takes the first child away, so the next one becomes the first. The sibling before
  // the table is read anew each time and is then the child just moved, which keeps the order. If a
  // move fails the table stays, with all that is still in it.
  for (const Node& row : CollectRows(table))
    for (const Node& one : GetCells(row))
      while (const Node kid = one->GetChild(0))
        if (!tree.MoveNode(kid, table->GetParentNode(), table->GetPrevSibling())) return;
  tree.DeleteNode(table, /*recordUndo=*/true);
}

TagNodeInsertPos FindPlaceInTable(CTagTree& tree, const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                  bool isLoneCaption) {
  const std::vector<PageObjectLocation> shown = LeaveLinesOut(objects);
  const Nodes references = tree.GetNodesOfContentItem(shown);
  // Tagged content is bound to the one cell it is in. If its tags are in several cells, or make up
  // the whole table, both cell and rows are empty and no place is found.
  const CellPlace place = references.empty() ? FindCellAt(tree, shown.front(), box)
                                             : CellPlace{FindOnlyCell(tree, shown.front().page, references), {}};
  // A lone caption may only go into a cell that is empty, holds a figure or stands above or below
  // one. In other cells it would become part of the data.
  const auto isOfTable = [&] {
    return !place.cell || !(IsEmpty(place.cell) || HoldsFigure(place.cell) || StandsByPicture(place.cell));
  };
  // Must come before OpenCell, which would already have added a row.
  if ((isLoneCaption && isOfTable()) || place.rows.areAtEnd) return {};
  const Node cell = OpenCell(tree, place);
  return cell ? FindPlaceInCell(tree, cell, shown.front()) : TagNodeInsertPos();
}

TagNodeInsertPos FindPlaceAmongRows(CTagTree& tree, const std::vector<PageObjectLocation>& objects, bool haveFields) {
  const Node cell = FindCellOf(tree, objects);
  if (!cell || !WereWholeTexts(tree, objects)) return {};
  const Nodes references = tree.GetNodesOfContentItem(objects);
  const PageReferences page(tree, objects.front().page);
  const auto isWord = [&](const Node& one) { return page.IsHeard(one) && !one->GetReferencedObject(); };
  // Accepts an empty node, because FindReference is asked for words in rows that may have none.
  const auto isOther = [&](const Node& one) { return one && isWord(one) && std::ranges::count(references, one) == 0; };
  Node row = cell->GetParentNode();
  // Without fields the objects must be all that the row has. Otherwise the rest of the row would
  // be torn from them.
  if (!haveFields && !page.ConsistsOf(row, {references.begin(), references.end()})) return {};
  const Node table = FindTableOfRow(row);
  // The first word of the table is one of the objects, or it has no words, so nothing has to stay
  // in front of them.
  if (!isOther(FindReference(table, isWord))) return {table->GetParentNode(), table->GetPrevSibling(), nullptr};
  // If other words begin the row it stays above, and the search goes on with the next one.
  if (isOther(FindReference(row, isWord))) row = GetNextSibling(row);
  while (row && !FindReference(row, isOther)) row = GetNextSibling(row);
  // This is the first row from there on with words of others. If the objects fill row 2, row 3 has
  // no words and row 4 does, the table is parted at row 4. Without such a row it stays whole and
  // the place is behind it.
  if (row) PartTable(tree, row, table);
  return {table->GetParentNode(), table, nullptr};
}

}  // namespace lumarch
