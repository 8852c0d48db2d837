// Figures without content: word processors leave them so, and say by the box alone which picture they describe.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// The one that describes what the page shows there; empty when none does.
ITagTree::Node FindBareFigure(const TaggedPage& page, const FloatRect& box);
/// Deletes those that describe a picture among the pieces.
void DeleteBareFigures(const TaggedPage& page, const ContentPieces& pieces);

}  // namespace lumarch
