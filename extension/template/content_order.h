// Puts the text of an element between the elements in it, such as that of a paragraph around its links.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace accessibility_plugin {

/// Each reference goes in front of the first sibling element whose text is painted after its own. References and
/// elements keep their order among themselves.
void SortReferencesByContent(QPD_Document* document, lumarch::ITagTree& tree);

}  // namespace accessibility_plugin
