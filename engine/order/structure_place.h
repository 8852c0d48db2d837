// Where new structure for page content goes, so that the document is read as the page is.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/order/document_place.h"

namespace lumarch {

enum class NewElement { kBlock, kCell };

/// For an element that takes the object from where it is tagged now, or that tags it for the first time. Tables,
/// figures and the like are left, but for a cell in its row.
TagNodeInsertPos FindPlaceForObject(CTagTree& tree, int pageIndex, const PageObjectLocation& object, NewElement kind);

/// Words, pictures and fields do. Blanks, the borders of cells and links do not count.
bool LieInSeveralCells(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
