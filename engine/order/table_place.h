// Where content belongs that stands in a table.
#pragma once

#include <vector>

#include "engine/order/content_piece.h"
#include "engine/order/table_grid.h"
#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Rules and grounds that are chosen with something else tell nothing of its place.
std::vector<PageObjectLocation> LeaveLinesOut(std::vector<PageObjectLocation> objects);

/// Where a tagged table has something that it does not know yet; all empty outside of tables.
struct CellPlace {
  ITagTree::Node cell;
  /// For what stands in no cell: the rows around it.
  TableGrid::RowsAround rows;
};
/// For content without tags that begins with the object, in that box.
CellPlace FindCellAt(CTagTree& tree, const PageObjectLocation& object, const FloatRect& box);
/// Right above or below the rows around it; without a parent where there are none.
TagNodeInsertPos FindPlaceOfRow(const TableGrid::RowsAround& rows);
/// The cell of the place; between two rows a new one over all columns. Empty outside of tables.
ITagTree::Node OpenCell(CTagTree& tree, const CellPlace& place);

/// What is chosen, in parts for each cell where pictures stand in cells of their own, which are no text or picture
/// together. Whoever chooses all of a table says that it is none.
std::vector<ContentPieces> PartByCells(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// Puts what a table holds in its place, when the pieces are all of it and become something else.
void DissolveWholeTable(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// The place in the cell that all of the objects are in, or that a table has where they are when they have no tags; the
/// box is around them. What stands between two rows gets one of its own. Without a parent outside of tables, and for a
/// caption whose picture is not chosen with it when neither its cell nor the one above or below has one: it is that of
/// the table.
TagNodeInsertPos FindPlaceInTable(CTagTree& tree, const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                  bool isLoneCaption);

/// For lines of text that somebody has taken for rows by mistake, with their fields if they have some: between the rows
/// around them, where the table is parted. Without a parent for any other text.
TagNodeInsertPos FindPlaceAmongRows(CTagTree& tree, const std::vector<PageObjectLocation>& objects, bool haveFields);

}  // namespace lumarch
