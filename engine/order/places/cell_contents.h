// The rows and cells of tables, found from what is in them.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/row_nodes.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The cell of the first of the objects that is in one; empty without one.
ITagTree::Node FindCellOf(CTagTree& tree, const std::vector<PageObjectLocation>& objects);
/// Those of the row that has most.
int CountColumns(const ITagTree::Node& table);
/// It says what stands in the columns below. One cell over all of them is a title.
bool IsHeaderRow(const ITagTree::Node& row);

/// It says the same on several pages: browsers tag a head or foot once that they print on each.
bool IsRepeated(const ITagTree::Node& row);

/// Words, pictures and fields do. Blanks, the borders of cells and links do not count.
bool LieInSeveralCells(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
