// Where a picture, its caption or a formula belongs that stands in a table.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// The place in the cell that all of the objects are in, or that a table has where they are when they have no tags; the
/// box is around them. Without a parent outside of tables, and for a caption whose picture is not chosen with it when
/// its cell has none: it is that of the table.
TagNodeInsertPos FindPlaceOfPicture(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                    const FloatRect& box, bool isLoneCaption);

}  // namespace lumarch
