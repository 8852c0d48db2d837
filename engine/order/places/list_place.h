// Where content belongs that is read beside the items of a list.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the place for a new text of these objects, in that box. `place` is behind what is read before it. A text
/// that looks like an item gets one of its own in the list that it stands in line with. A paragraph below the label of
/// the last item is no part of that item and stands behind the list.
TagNodeInsertPos FindPlaceInList(const TaggedPage& page, const TagNodeInsertPos& place,
                                 const std::vector<PageObjectLocation>& objects, const FloatRect& box);

}  // namespace lumarch
