// Puts text that was tagged in any order into the order of the pages' content.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace accessibility_plugin {

/// Within each element the references follow each other as their text is painted, and stand between the elements there
/// as it does. Elements keep their order.
void SortReferencesByContent(QPD_Document* document, lumarch::ITagTree& tree);

}  // namespace accessibility_plugin
