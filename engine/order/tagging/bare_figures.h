// Figures without content: word processors leave them so, and say by the box alone which picture they describe.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The one that describes what the page shows there; empty when none does.
ITagTree::Node FindBareFigure(CTagTree& tree, QPD_Page* page, const FloatRect& box);
/// Deletes those that describe a picture among the pieces.
void DeleteBareFigures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
