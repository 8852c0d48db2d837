// Gives links the content that they lie on.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Some writers put the annotation beside its text, without a "Link" around both.
bool IsLink(const ITagTree::Node& element);

/// Links that were chosen with content of the element belong to what they lie on. One that has text of its own stays
/// with that, and one that lies on nothing stays where it is.
void TakeLinks(const TaggedPage& page, const ITagTree::Node& element, const std::vector<QPD_Dictionary*>& links);

}  // namespace lumarch
