// Lines that stand beside a table and are framed with it.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/order/recognized_table.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

struct TableNotes {
  ContentPieces above;
  ContentPieces below;
};

/// Takes out of the pieces what a rule across the table parts from all its rows: that it goes on, or where it comes
/// from. Answers what has no tags; all else has its place already, and rows of a tagged table stay such.
TableNotes TakeNotesOut(CTagTree* tree, QPD_Page* page, const RecognizedTable& table, ContentPieces& pieces);

}  // namespace lumarch
