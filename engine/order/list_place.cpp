#include "engine/order/list_place.h"

#include <cmath>

#include "engine/content/rects.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// Without extent when the item has none on the page.
FloatRect GetLabelBox(const Node& item, int pageIndex) {
  for (int i = 0; const Node kid = item->GetChild(i); ++i) {
    if (!IsOfType(kid, {u"Lbl"})) continue;
    for (const auto& [page, rects] : kid->GetPageIndexes())
      if (page == pageIndex) return Unite(rects);
  }
  return {};
}

bool LiesBelow(const FloatRect& box, const FloatRect& label) {
  const FloatPoint centre = GetCentre(label);
  return HasExtent(label) && box.top < centre.y && box.left < centre.x && centre.x < box.right;
}

/// On either side, as it is where the script begins.
bool BeginsWhere(const FloatRect& label, const FloatRect& box) {
  const float tolerance = (label.top - label.bottom) / 2;
  return std::abs(box.left - label.left) < tolerance || std::abs(box.right - label.right) < tolerance;
}

}  // namespace

TagNodeInsertPos LeaveItemBefore(CTagTree& tree, const TagNodeInsertPos& place, int pageIndex, const FloatRect& box) {
  Node item;
  FloatRect label;
  for (Node above = place.parent; above && !IsOfType(above, {u"TD", u"TH"}); above = above->GetParentNode()) {
    if (!IsOfType(above, {u"LI"}) || !IsOfType(above->GetParentNode(), {u"L"})) continue;
    const FloatRect ofItem = GetLabelBox(above, pageIndex);
    if (!LiesBelow(box, ofItem)) continue;
    item = above;
    label = ofItem;
  }
  if (!item) return place;
  const Node list = item->GetParentNode();
  if (!GetNextSibling(item) && !BeginsWhere(label, box)) return {list->GetParentNode(), list, place.page};
  return {tree.CreateNode({{list, item, nullptr}, u"", u"LI"}), nullptr, place.page};
}

}  // namespace lumarch
