// A table cell that somebody has parted in two.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Gives the new cell its place beside the old one. Call it when both have their content. The new cell is a header
/// where the old one is, unless the other rows have data there. Both share the columns that the old cell spanned, by
/// their widths on the page, so that all that follows in the row stays in its column. Of several rows, the cell that
/// stands below the other gets the last ones.
void ShareCell(const TaggedPage& page, const ITagTree::Node& old, const ITagTree::Node& part);

}  // namespace lumarch
