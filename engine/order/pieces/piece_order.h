// Chosen pieces of a page in their order.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

class CTagTree;

/// Returns the pieces whose objects are still there as they were, in content order.
ContentPieces SortByContent(QPD_Page* page, const ContentPieces& pieces);

/// Returns the pieces in the order in which they are to be heard when they become one. Tagged content keeps the order
/// of its tags, and the rest goes where the page has it. The tree is null in a document without tags. Tags don't count
/// when they contradict what is seen: when they read a line before a higher one, or words before those on their left
/// that the page reads first, or when they differ from a page that is painted as it looks. A text is cut where
/// something else is read in between, and around words whose letters are shown backwards.
ContentPieces SortByReading(CTagTree* tree, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
