// Where nodes stand in the whole document.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Whether the element is read where its page is. A banner that browsers print again on each page may stand in front of
/// earlier pages. It does not tell where the rest of this page is read.
bool IsReadWithPage(const ITagTree::Node& element, int pageIndex);

/// Returns a place for new structure at the top of a page: in front of what is read first there, outside of tables,
/// lists of contents and the like. What begins on an earlier page stays in front.
TagNodeInsertPos FindTopOfPage(const TaggedPage& page);
/// Returns the paragraph, table or the like that is read first on the page when it begins on an earlier one; else
/// empty.
ITagTree::Node FindContinued(const TaggedPage& page);
/// Whether the element may be cut where a page begins. Tables, lists and the like stay whole over several pages.
bool CanBeParted(CTagTree& tree, const ITagTree::Node& element);
/// Returns the place behind what is read last on the page.
TagNodeInsertPos FindEndOfPage(const TaggedPage& page);

/// Returns the place where a block can stand. In an empty structure it is in the one "Document" that a tagged file has
/// at its top, and among the parts of a list item it is in the item's body. Both are made where they are missing.
TagNodeInsertPos OpenPlace(CTagTree& tree, const TagNodeInsertPos& place);

}  // namespace lumarch
