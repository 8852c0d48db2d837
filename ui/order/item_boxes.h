// Where the overlay of the reading order drew the items of each page, so that a click finds them.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Device rectangles by the index of their order item.
using ItemBoxes = std::map<int, IntRect>;

/// The boxes of one page view. They are kept in the record of its document, from one painting to the next.
struct PageBoxes {
  static PageBoxes& Of(QN_PageView* pageView);
  static void ForgetAll(QN_Document* document);

  /// The item that a click at the point selects.
  std::optional<int> HitTestItemBox(IntPoint point) const;
  /// All items whose boxes hold the point, in reading order.
  std::vector<int> HitTestShapeBox(IntPoint point) const;

  /// The boxes of the items in tables, which can be clicked anywhere.
  ItemBoxes cells;
  ItemBoxes labels;
  /// The boxes of all items.
  ItemBoxes shapes;
};

}  // namespace accessibility_plugin
