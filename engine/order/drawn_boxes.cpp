/*
 * Uses the paths painted on a page as boxes, and tells from them whether a text belongs with some
 * structure or apart from it. Each question comes down to `Find`, which looks for a path around
 * one rectangle that leaves out another.
 */
#include "engine/order/drawn_boxes.h"

#include <algorithm>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/text_parter.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"

namespace lumarch {

DrawnBoxes::DrawnBoxes(const PageObjectLocation& text, int pageIndex) : page_(text.page), pageIndex_(pageIndex) {
  if (const int place = page_.Find(text); place >= 0) text_ = page_.GetObjects()[place].box;
}

FloatRect DrawnBoxes::GetBox(const ITagTree::Node& node) const { return Unite(node->GetPageIndexes()[pageIndex_]); }

std::vector<FloatRect> DrawnBoxes::Find(const FloatRect& inside, const FloatRect& outside) const {
  std::vector<FloatRect> boxes;
  // Without an extent on both sides nothing can be said, so the callers see no box.
  if (!HasExtent(inside) || !HasExtent(outside)) return boxes;
  const FloatPoint middle = GetCentre(outside);
  // The inner rectangle must be held completely, but for the outer one its centre decides.
  // Something from 90 to 200 across, centred at 145, is outside a box that ends at 100, though
  // they overlap.
  for (const PaintedObject& painted : page_.GetObjects())
    if (PageObjectGetType(GetObjectAtLocation(painted.location)) == kPageObjectPath &&
        FloatRectContains(painted.box, inside) && !FloatRectContainsPoint(painted.box, middle.x, middle.y))
      boxes.push_back(painted.box);
  return boxes;
}

bool DrawnBoxes::PutInColumnOf(const FloatRect& words) const {
  const float column = GetCentre(words).x;
  // The box leaves out the centre of the words and yet spans it sideways, so it can be just above
  // or below that.
  return std::ranges::any_of(Find(text_, words),
                             [&](const FloatRect& box) { return box.left < column && column < box.right; });
}

TagNodeInsertPos DrawnBoxes::Enter(const TagNodeInsertPos& place) const {
  if (!place.anchor || !HasExtent(text_)) return place;
  const FloatRect before = GetBox(place.anchor);
  // Goes down through first kids while they are groups, and stops at the outermost one that shares
  // a box with the text.
  for (ITagTree::Node next = FindNext(place); next && next->GetKind() == kStructElement && IsGrouping(next);
       next = next->GetChild(0))
    if (!Find(FloatRectUnion(GetBox(next), text_), before).empty()) return {next, nullptr, place.page};
  return place;
}

}  // namespace lumarch
