// Which content is read as one with what stands before it.
#pragma once

#include "engine/order/items/content_rects.h"

namespace lumarch {

/// Makes the order items of one page from its content, given piece by piece in content order.
class ItemGrouping {
 public:
  /// Without a structure the tags of the marked content decide.
  ItemGrouping(ContentRects& rects, bool hasStructure) : rects_(rects), hasStructure_(hasStructure) {}

  void AddToRunningGroup(const std::shared_ptr<IPDF_ContentItem>& content);
  /// Returns the items. Call it once, at the end.
  OrderItems Finish();

 private:
  void FinishGroup();
  bool CanJoinGroup(IPDF_ContentItem& next);
  bool JoinsByTag(IPDF_ContentItem& next);
  bool JoinsByStructure(IPDF_ContentItem& next);
  bool IsNear(IPDF_ContentItem& next);
  bool StandsUnderHeading(IPDF_ContentItem& next);
  const FloatRect& GetGroupRect();

  ContentRects& rects_;
  const bool hasStructure_;
  OrderItems items_;
  OrderItem group_;
  FloatRect groupRect_;
  /// The number of items in the group that `groupRect_` is around already.
  size_t measured_ = 0;
};

/// Whether the second box continues what stands in the first one: it touches it, or is the next piece of the line or
/// the next line.
bool CompareItemBoxes(const FloatRect& group, const FloatRect& next);

}  // namespace lumarch
