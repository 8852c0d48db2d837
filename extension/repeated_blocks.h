// Text that is stamped over the body of several pages, such as "DRAFT".
//
// A block is a few text objects of one size that follow each other and lie close together. It is repeated when it is
// the last text of two pages or more, and not in their margins, where headers and footers are. On other pages it is
// then found wherever it stands in the content.
#pragma once

#include <map>
#include <vector>

#include "engine/tagtree/page_object_location.h"

namespace accessibility_plugin {

/// The objects of the one block that a page can have, in content order, by page index.
using RepeatedBlockMap = std::map<int, std::vector<lumarch::PageObjectLocation>>;

/// Finds the repeated blocks of a document that the editor shows.
RepeatedBlockMap CollectRepeatedBlocks(QPD_Document* document);

/// Empty for a page without one.
std::vector<lumarch::PageObjectLocation> GetRepeatedBlock(const RepeatedBlockMap& blocks, int pageIndex);

}  // namespace accessibility_plugin
