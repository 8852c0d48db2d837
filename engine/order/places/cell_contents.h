// The rows and cells of tables, found from what is in them.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/row_nodes.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The cell of the first of the objects that is in one; empty without one.
ITagTree::Node FindCellOf(CTagTree& tree, const std::vector<PageObjectLocation>& objects);
/// Returns the number of cells in the row that has most.
int CountColumns(const ITagTree::Node& table);
/// Whether the row says what stands in the columns below. One cell over all of them is a title and no header.
bool IsHeaderRow(const ITagTree::Node& row);

/// Whether the row says the same on several pages. Browsers print a head or foot on each page but tag it once.
bool IsRepeated(const ITagTree::Node& row);

/// Whether the pieces stand in several cells. Only words, pictures and fields count, not blanks, borders of cells and
/// links.
bool LieInSeveralCells(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
