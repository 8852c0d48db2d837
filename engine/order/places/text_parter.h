// Texts that something else is to be read within.
#pragma once

#include "engine/order/pieces/page_references.h"

namespace lumarch {

/// The node that is read behind the place, within `top`.
ITagTree::Node FindNext(const TagNodeInsertPos& place, const ITagTree::Node& top = nullptr);

/// What is read from the node on gets elements of its own behind the text that it is in. Answers the elements that were
/// parted and what they were parted into.
ITagTree::Nodes PartBefore(CTagTree& tree, ITagTree::Node node, const ITagTree::Node& text);

/// For a new text that the objects are to become, at a place behind another one: where that goes on behind the objects
/// on the page, it is parted there, so that all is read as before. One that stands beside them stays whole, though the
/// page may look as if both were read line by line. The objects have marked content of their own, and `box` is around
/// them.
TagNodeInsertPos OpenTextAround(const TaggedPage& page, const TagNodeInsertPos& place,
                                const std::vector<PageObjectLocation>& objects, const FloatRect& box);

}  // namespace lumarch
