// Where new structure for page content goes, so that the document is read as the page is.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/order/document_place.h"

namespace lumarch {

enum class NewElement { kBlock, kCell };

/// The nearest kid of a row; empty without one.
ITagTree::Node FindCellAround(ITagTree::Node node);
ITagTree::Node FindTableOfRow(const ITagTree::Node& row);
/// Also those in groups. What a table within a cell has is none of them.
ITagTree::Nodes CollectRows(const ITagTree::Node& table);

/// For an element that takes the objects, given in reading order, from where they are tagged now, or that tags them for
/// the first time. The first that says something decides, for a cell the first in a row. Tables, figures and the like
/// are left, but for a cell in its row, and so is a list or note that the objects are all of.
TagNodeInsertPos FindPlaceForContent(CTagTree& tree, int pageIndex, const std::vector<PageObjectLocation>& objects,
                                     NewElement kind);

/// For more content of an element, which is in the structure already or is about to be: the kid that it goes behind,
/// the last one that the pages have in front of it. Empty for the first place.
ITagTree::Node FindKidBefore(CTagTree& tree, const ITagTree::Node& element, const PageObjectLocation& object);
/// The first of the nodes decides; none of them is the answer.
ITagTree::Node FindKidBefore(QPD_Document* document, const ITagTree::Node& element, const ITagTree::Nodes& moving);

/// Words, pictures and fields do. Blanks, the borders of cells and links do not count.
bool LieInSeveralCells(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
