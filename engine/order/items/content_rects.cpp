/*
 * Measures content items by uniting their boxes and cutting the result to the page, and keeps it
 * by the item's address, so the items must outlive this cache and not change their place.
 */
#include "engine/order/items/content_rects.h"

#include "engine/content/rects.h"

namespace lumarch {

FloatRect ContentRects::Get(IPDF_ContentItem& item) {
  const auto [known, isNew] = rects_.try_emplace(&item);
  if (!isNew) return known->second;
  std::vector<FloatRect> boxes;
  item.CollectBBoxes(boxes);
  FloatRect rect = Unite(boxes);
  FloatRectIntersect(&rect, pageBox_);
  return known->second = rect;
}

FloatRect ContentRects::Get(const OrderItem& item) {
  FloatRect rect;
  for (const auto& content : item) rect = FloatRectUnion(rect, Get(*content));
  return rect;
}

}  // namespace lumarch
