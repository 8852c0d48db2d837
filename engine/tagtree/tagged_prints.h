// What word processors print of form fields and tag as "Form", in place of the fields.
#pragma once

#include <vector>

#include "engine/tagtree/page_object_location.h"

namespace lumarch {

class CTagTree;

struct TaggedPrint {
  QPD_Dictionary* widget;
  PageObjectLocation location;
};

/// Returns the frames and words that are printed of the page's widgets and tagged so, in the order of painting.
std::vector<TaggedPrint> FindTaggedPrints(CTagTree& tree, QPD_Page* page);

}  // namespace lumarch
