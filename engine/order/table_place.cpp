#include "engine/order/table_place.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "engine/order/content_piece.h"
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

/// A loose frame takes some along that may be the borders of other cells.
std::vector<PageObjectLocation> LeaveLinesOut(std::vector<PageObjectLocation> objects) {
  const auto isLine = [](const PageObjectLocation& object) { return IsPath(MakePiece(object, {})); };
  if (!std::ranges::all_of(objects, isLine)) std::erase_if(objects, isLine);
  return objects;
}

/// Empty where the references are in several cells or in none, and where the table says nothing else: it is none then.
Node FindOnlyCell(CTagTree& tree, QPD_Page* page, const Nodes& references) {
  const Node cell = FindCellAround(references.front());
  const auto isInCell = [&](const Node& reference) { return IsWithin(reference, cell); };
  if (!cell || !std::ranges::all_of(references, isInCell)) return nullptr;
  const Node table = FindTableOfRow(cell->GetParentNode());
  const bool isAll = table && PageReferences(tree, page).ConsistsOf(table, {references.begin(), references.end()});
  return isAll ? nullptr : cell;
}

bool HoldsFigure(const Node& element) {
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (IsOfType(kid, {u"Figure"}) || HoldsFigure(kid)) return true;
  return false;
}

}  // namespace

CellPlace FindCellAt(CTagTree& tree, const PageObjectLocation& object, const FloatRect& box) {
  const auto grid = TableGrid::FindAround(tree, object, box);
  if (!grid) return {};
  if (const Node cell = grid->FindCell(box)) return {cell, {}};
  // A further line of a cell stands beside nothing.
  const Node text = FindTextAround(tree, object);
  if (const Node cell = text ? FindCellAround(text) : nullptr; cell && IsWithin(cell, grid->GetTable()))
    return {cell, {}};
  return {nullptr, grid->FindRowsAround(box)};
}

TagNodeInsertPos FindPlaceOfRow(const TableGrid::RowsAround& rows) {
  const Node &above = rows.above, &below = rows.below;
  if (below && !KeepsItsPlace(below)) return {below->GetParentNode(), below->GetPrevSibling(), nullptr};
  return above && !below ? TagNodeInsertPos{above->GetParentNode(), above, nullptr} : TagNodeInsertPos();
}

Node OpenCell(CTagTree& tree, const CellPlace& place) {
  const TagNodeInsertPos behind = FindPlaceOfRow(place.rows);
  if (place.cell || !behind.parent) return place.cell;
  const int columns = CountColumns(FindTableOfRow(place.rows.below ? place.rows.below : place.rows.above));
  const Node row = tree.CreateNode({behind, u"", u"TR"});
  const Node cell = tree.CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
  if (columns > 1) cell->SetAttribute(kTableOwner, kColumnSpan, PDFNumberNewInteger(columns));
  return cell;
}

TagNodeInsertPos FindPlaceInTable(CTagTree& tree, const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                  bool isLoneCaption) {
  const std::vector<PageObjectLocation> shown = LeaveLinesOut(objects);
  const Nodes references = tree.GetNodesOfContentItem(shown);
  const CellPlace place = references.empty() ? FindCellAt(tree, shown.front(), box)
                                             : CellPlace{FindOnlyCell(tree, shown.front().page, references), {}};
  const auto isOfTable = [&] { return !place.cell || !(IsEmpty(place.cell) || HoldsFigure(place.cell)); };
  if ((isLoneCaption && isOfTable()) || place.rows.areAtEnd) return {};
  const Node cell = OpenCell(tree, place);
  return cell ? FindPlaceInCell(tree, cell, shown.front()) : TagNodeInsertPos();
}

}  // namespace lumarch
