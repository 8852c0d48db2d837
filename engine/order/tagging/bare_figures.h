// Figures without content. Word processors leave them so: only the box says which picture a figure describes.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the figures without content. It looks through the whole structure.
ITagTree::Nodes FindBareFigures(CTagTree& tree);
/// Gives each of them the picture among the pieces that it describes. False when there is none.
bool FillBareFigures(const TaggedPage& page, const ContentPieces& pieces);

}  // namespace lumarch
