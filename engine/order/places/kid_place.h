// Where more content goes among the kids of an element, so that it is read as the page is.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// For more content of an element, which is in the structure already or is about to be: the kid that it goes behind,
/// the last one that the pages have in front of it. Empty for the first place.
ITagTree::Node FindKidBefore(const TaggedPage& page, const ITagTree::Node& element, const PageObjectLocation& object);
/// The first of the nodes decides; none of them is the answer.
ITagTree::Node FindKidBefore(QPD_Document* document, const ITagTree::Node& element, const ITagTree::Nodes& moving);

}  // namespace lumarch
