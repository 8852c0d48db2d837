// Where a picture, its caption or a formula belongs that stands in a table.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the place in the cell that all of the objects are in. Objects without tags belong to the cell that a table
/// has at their box. Without a parent outside of tables, and for a lone caption whose cell has no picture: that is the
/// caption of the table.
TagNodeInsertPos FindPlaceOfPicture(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                    const FloatRect& box, bool isLoneCaption);

}  // namespace lumarch
