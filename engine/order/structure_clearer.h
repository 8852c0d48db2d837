// Takes whole pages out of the structure.
#pragma once

#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Nothing on the page has an MCID or a place in the structure afterwards; artifacts stay what they are. The tree is
/// null for a document without structure.
void ClearPageStructure(QPD_Document* document, CTagTree* tree, int pageIndex);

}  // namespace lumarch
