// The layers of a document that show or hide page content.
#pragma once

#include <unordered_set>
#include <vector>

#include "engine/content/content_item_impl.h"

namespace lumarch {

/// Returns the layers that hide the item when the document is opened, innermost first. The item itself may be one.
std::vector<QPD_Dictionary*> GetHidingLayers(ContentItem item);
/// Returns the objects of the page that layers hide, those in forms too.
std::unordered_set<QPD_PageObject*> FindHiddenObjects(QPD_Page* page);

}  // namespace lumarch
