// Where new structure for page content goes, so that the document is read as the page is.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/places/document_place.h"

namespace lumarch {

/// A paragraph takes the fields along that its words are for.
enum class NewElement { kBlock, kParagraph, kCell };

/// For an element that takes the objects, given in reading order, from where they are tagged now, or that tags them for
/// the first time. The first that says something decides, for a cell the first in a row. Tables, figures and the like
/// are left, but for a cell in its row, and so is a list or note that the objects are all of.
TagNodeInsertPos FindPlaceForContent(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                     NewElement kind);

/// The same within a cell, where the object has tags already or is about to get its first ones.
TagNodeInsertPos FindPlaceInCell(const TaggedPage& page, const ITagTree::Node& cell, const PageObjectLocation& object);

}  // namespace lumarch
