#include "engine/order/table_place.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "engine/order/cell_at_point.h"
#include "engine/order/content_piece.h"
#include "engine/order/structure_place.h"
#include "engine/order/table_rows.h"
#include "engine/tagtree/element_kinds.h"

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

/// Empty where the references are in several cells, or in none.
Node FindOnlyCell(const Nodes& references) {
  const Node cell = FindCellAround(references.front());
  const auto isInCell = [&](const Node& reference) { return IsWithin(reference, cell); };
  return cell && std::ranges::all_of(references, isInCell) ? cell : nullptr;
}

bool HoldsFigure(const Node& element) {
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (IsOfType(kid, {u"Figure"}) || HoldsFigure(kid)) return true;
  return false;
}

}  // namespace

TagNodeInsertPos FindPlaceInTable(CTagTree& tree, const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                  bool isLoneCaption) {
  const std::vector<PageObjectLocation> shown = LeaveLinesOut(objects);
  const Nodes references = tree.GetNodesOfContentItem(shown);
  const CellPlace place =
      references.empty() ? FindCellAt(tree, shown.front(), box) : CellPlace{FindOnlyCell(references), nullptr};
  const auto isOfTable = [&] { return !place.cell || !(IsEmpty(place.cell) || HoldsFigure(place.cell)); };
  if (isLoneCaption && isOfTable()) return {};
  const Node cell = OpenCell(tree, place);
  return cell ? FindPlaceInCell(tree, cell, shown.front()) : TagNodeInsertPos();
}

}  // namespace lumarch
