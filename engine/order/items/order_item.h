// What the reading order of a page is made of.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/content_item.h"

namespace lumarch {

/// Content that is read as a unit, in content order; never empty. Content items are shared with the content tree.
using OrderItem = std::vector<std::shared_ptr<IPDF_ContentItem>>;
using OrderItems = std::vector<OrderItem>;

inline bool IsAnnotation(const OrderItem& item) { return item.front()->GetType() == kContentAnnotation; }

}  // namespace lumarch
