// Text of the target that lay in none of the template's boxes.
#pragma once

#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree.h"

namespace accessibility_plugin {

/// Each such text joins the element of the nearest tagged one on its page, in front of it or behind it. Lines that are
/// drawn with characters stay out of tables. The objects of the page's repeated block count as not there.
void AttachUntaggedPageText(QPD_Page* page, lumarch::ITagTree& tree,
                            const std::vector<lumarch::PageObjectLocation>& repeatedBlock);

}  // namespace accessibility_plugin
