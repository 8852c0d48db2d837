// The layers of a document that show or hide page content.
#pragma once

#include <vector>

#include "engine/content/content_item_impl.h"

namespace lumarch {

/// The layers around the item, or that it is itself, that hide their content when the document is opened; the innermost
/// first. So do, for all that one can tell, those whose state depends on several others.
std::vector<QPD_Dictionary*> GetHidingLayers(ContentItem item);

}  // namespace lumarch
