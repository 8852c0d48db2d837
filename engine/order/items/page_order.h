// Finds the order items of a page.
#pragma once

#include "engine/order/items/content_rects.h"

namespace lumarch {

class CTagTree;

/// Returns everything that is tagged on the page in content order, and the annotations where the structure reads them.
/// The tree is null for a document without structure.
OrderItems CollectPageOrderItems(IPDF_ContentItem& page, CTagTree* tree, ContentRects& rects, bool groupLikeItems);

}  // namespace lumarch
