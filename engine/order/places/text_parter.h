// Texts that something else is to be read within.
#pragma once

#include "engine/order/pieces/page_references.h"

namespace lumarch {

/// Returns the node that is read behind the place, within `top`.
ITagTree::Node FindNext(const TagNodeInsertPos& place, const ITagTree::Node& top = nullptr);

/// Cuts a text in front of the node. The rest gets elements of its own behind the text. Returns the elements that were
/// cut and the new ones.
ITagTree::Nodes PartBefore(CTagTree& tree, ITagTree::Node node, const ITagTree::Node& text);

/// Returns the place for a new text that the objects are to become; `place` is behind another text. Where that one goes
/// on behind the objects on the page, it is cut there, so that all is read as before. A text that stands beside them
/// stays whole, though the page may look as if both were read line by line. The objects must have marked content of
/// their own, and `box` is around them.
TagNodeInsertPos OpenTextAround(const TaggedPage& page, const TagNodeInsertPos& place,
                                const std::vector<PageObjectLocation>& objects, const FloatRect& box);

}  // namespace lumarch
