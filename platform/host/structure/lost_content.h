// References to content that the document has lost with its pages.
#pragma once

#include <unordered_set>

#include "platform/host/structure/struct_tree.h"

namespace host {

/// The references to what is on no page. Where another program took the pages away, the elements have lost their names
/// and seem to mean the page that an element above them names. Content of forms that another page paints too is that
/// one's from now on.
std::unordered_set<const QPD_StructNode*> FindLostContent(QPD_StructTree& tree);

}  // namespace host
