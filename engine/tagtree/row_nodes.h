// The rows of a tagged table, and their cells.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

ITagTree::Node FindTableOfRow(const ITagTree::Node& row);
/// Returns the rows of the table, also those in groups, but not those of a table within a cell.
ITagTree::Nodes CollectRows(const ITagTree::Node& table);
/// Returns the cells of the row. Browsers also tag the ground of a row as its kid, which is left out.
ITagTree::Nodes GetCells(const ITagTree::Node& row);
/// Returns the innermost cell that the node is or lies in; empty without one, and for the ground of a row.
ITagTree::Node FindCellAround(ITagTree::Node node);

}  // namespace lumarch
