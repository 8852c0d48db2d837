// Chosen pieces of a page in their order.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

class CTagTree;

/// The pieces whose objects are still there as they were, in content order.
ContentPieces SortByContent(QPD_Page* page, const ContentPieces& pieces);

/// The same as they are to be heard when they become one: what has tags in the order of these, and the rest where the
/// page has it. The tree is null in a document without tags. Tags that contradict what is seen don't count: those that
/// read a line before a higher one, or words before those on their left that the page reads first, or that differ from
/// a page that is painted as it looks. A text is cut where something else is read in between, and around words whose
/// letters are shown backwards.
ContentPieces SortByReading(CTagTree* tree, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
