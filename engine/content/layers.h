// The layers of a document that show or hide page content.
#pragma once

#include <unordered_set>
#include <vector>

#include "engine/content/content_item_impl.h"

namespace lumarch {

/// The layers around the item, or that it is itself, that hide their content when the document is opened; the innermost
/// first.
std::vector<QPD_Dictionary*> GetHidingLayers(ContentItem item);
/// The objects of the page that such layers hide, those in forms too.
std::unordered_set<QPD_PageObject*> FindHiddenObjects(QPD_Page* page);

}  // namespace lumarch
