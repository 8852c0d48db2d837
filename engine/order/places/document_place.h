// Where nodes stand in the whole document.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// False for what stands in front of earlier pages, such as a banner that browsers print again on each page: it does
/// not say where the rest of this page is read.
bool IsReadWithPage(const ITagTree::Node& element, int pageIndex);

/// A place for new structure at the top of a page: in front of what is read first there, outside of tables, lists of
/// contents and the like. What begins on an earlier page stays in front.
TagNodeInsertPos FindTopOfPage(const TaggedPage& page);
/// The paragraph, table or the like that is read first on the page, when it begins on an earlier one; else empty.
ITagTree::Node FindContinued(const TaggedPage& page);
/// False for a table, a list and the like, which stay whole over several pages.
bool CanBeParted(CTagTree& tree, const ITagTree::Node& element);
/// The place behind what is read last on the page.
TagNodeInsertPos FindEndOfPage(const TaggedPage& page);

/// The place for a block: in an empty structure in the one "Document" that a tagged file has at its top, among the
/// parts of a list item in its body. Makes them where they are missing.
TagNodeInsertPos OpenPlace(CTagTree& tree, const TagNodeInsertPos& place);

}  // namespace lumarch
