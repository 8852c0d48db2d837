// Gives links the content that they lie on.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Whether the element is a link. Some writers put the annotation beside its text, without a "Link" around both.
bool IsLink(const ITagTree::Node& element);

/// Gives links that were chosen with content of the element the content that they lie on. A link with text of its own
/// stays with that, and one that lies on nothing stays where it is.
void TakeLinks(const TaggedPage& page, const ITagTree::Node& element, const std::vector<QPD_Dictionary*>& links);

}  // namespace lumarch
