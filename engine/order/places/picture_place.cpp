#include "engine/order/places/picture_place.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/order/places/cell_at_point.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/places/structure_place.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Leaves out lines beside other content. A loose frame takes some along that may be the borders of other cells.
std::vector<PageObjectLocation> LeaveLinesOut(std::vector<PageObjectLocation> objects) {
  const auto isLine = [](const PageObjectLocation& object) { return IsPath(MakePiece(object, {})); };
  if (!std::ranges::all_of(objects, isLine)) std::erase_if(objects, isLine);
  return objects;
}

Node FindOnlyCell(const TaggedPage& page, const std::vector<PageObjectLocation>& objects, const FloatRect& box) {
  const Nodes references = page.tree.GetNodesOfContentItem(objects);
  if (references.empty()) return FindCellAt(page, GetCentre(box));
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

TagNodeInsertPos FindPlaceOfPicture(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                    const FloatRect& box, bool isLoneCaption) {
  const std::vector<PageObjectLocation> shown = LeaveLinesOut(objects);
  const Node cell = FindOnlyCell(page, shown, box);
  if (!cell || (isLoneCaption && !HoldsFigure(cell))) return {};
  return FindPlaceInCell(page, cell, shown.front());
}

}  // namespace lumarch
