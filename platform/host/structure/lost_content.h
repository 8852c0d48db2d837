// References to content that the document has lost with its pages.
#pragma once

#include <unordered_set>

#include "platform/host/structure/struct_tree.h"

namespace host {

/// Finds the references to content that is on no page. When another program has taken pages away, their elements have
/// lost the names of these and seem to mean the page that an element above them names. A reference to a form that
/// another page paints, too, becomes one for that page.
std::unordered_set<const QPD_StructNode*> FindLostContent(QPD_StructTree& tree);

}  // namespace host
