// A table cell that somebody has parted in two.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// To be called when both have their content: the new cell is a header where the old one is, unless the other rows have
/// data there, and they share the columns that it spanned by their widths on the page. So all that follows in the row
/// stays in its column. Of several rows, the one that stands below the other gets the last ones.
void ShareCell(const TaggedPage& page, const ITagTree::Node& old, const ITagTree::Node& part);

}  // namespace lumarch
