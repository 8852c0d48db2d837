// Where new structure for page content goes, so that the document is read as the page is.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/places/document_place.h"

namespace lumarch {

/// What is to be made. A paragraph takes along the fields that its words are for.
enum class NewElement { kBlock, kParagraph, kCell };

/// Returns the place for an element that takes the objects, given in reading order. They are tagged elsewhere now, or
/// for the first time. The first object that says something decides, for a cell the first one in a row. The place is
/// outside of tables, figures and the like, except that a cell stays in its row. It is also outside of a list or note
/// that consists of the objects.
TagNodeInsertPos FindPlaceForContent(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                     NewElement kind);

/// Returns the place for the object within a cell. The object has tags already, or is about to get its first ones.
TagNodeInsertPos FindPlaceInCell(const TaggedPage& page, const ITagTree::Node& cell, const PageObjectLocation& object);

}  // namespace lumarch
