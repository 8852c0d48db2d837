// Where more content goes among the kids of an element, so that it is read as the page is.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the kid of the element that the object goes behind: the last one that the pages have in front of it. Empty
/// for the first place. The object may be in the structure already.
ITagTree::Node FindKidBefore(const TaggedPage& page, const ITagTree::Node& element, const PageObjectLocation& object);
/// Does the same for several nodes that go there together. The first of them decides, and none of them is returned.
ITagTree::Node FindKidBefore(QPD_Document* document, const ITagTree::Node& element, const ITagTree::Nodes& moving);

}  // namespace lumarch
