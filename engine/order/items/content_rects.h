// Where content items lie on their page, each measured once.
#pragma once

#include <unordered_map>

#include "engine/order/items/order_item.h"

namespace lumarch {

/// Made for the order data of one page, which keeps the items.
class ContentRects {
 public:
  explicit ContentRects(const FloatRect& pageBox) : pageBox_(pageBox) {}

  /// Returns the box around all that the item shows on the page; all zero when it has no extent.
  FloatRect Get(IPDF_ContentItem& item);
  FloatRect Get(const OrderItem& item);

 private:
  FloatRect pageBox_;
  std::unordered_map<IPDF_ContentItem*, FloatRect> rects_;
};

}  // namespace lumarch
