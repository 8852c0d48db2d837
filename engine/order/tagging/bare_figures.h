// Figures without content. Word processors leave them so: only the box says which picture a figure describes.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the figure that describes what the page shows in the box; empty when none does.
ITagTree::Node FindBareFigure(const TaggedPage& page, const FloatRect& box);
/// Deletes the figures without content that describe a picture among the pieces.
void DeleteBareFigures(const TaggedPage& page, const ContentPieces& pieces);

}  // namespace lumarch
