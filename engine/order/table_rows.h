// The rows and cells of tables, found from what is in them.
#pragma once

#include <map>

#include "engine/order/content_piece.h"
#include "engine/tagtree/row_nodes.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The nearest kid of a row; empty without one.
ITagTree::Node FindCellAround(ITagTree::Node node);
/// The cell of the first of the objects that is in one; empty without one.
ITagTree::Node FindCellOf(CTagTree& tree, const std::vector<PageObjectLocation>& objects);
/// Its table consists of it.
bool IsOnlyCell(const ITagTree::Node& cell);
/// Those of the row that has most.
int CountColumns(const ITagTree::Node& table);
/// For each cell that says something the column where it begins.
std::map<ITagTree::Node, int> FindColumnsOfCells(CTagTree& tree, const ITagTree::Node& table);
/// It says what stands in the columns below. One cell over all of them is a title.
bool IsHeaderRow(const ITagTree::Node& row);

/// It says the same on several pages: browsers tag a head or foot once that they print on each.
bool IsRepeated(const ITagTree::Node& row);
/// Browsers have no group for a foot that they print on each page.
bool IsRepeatedFoot(const ITagTree::Node& row);

/// For a text on that page. Word processors print the heads of a table on each page, but tag them once.
bool RepeatsHead(const ITagTree::Node& table, int pageIndex, const ContentPiece& piece);

/// Words, pictures and fields do. Blanks, the borders of cells and links do not count.
bool LieInSeveralCells(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
