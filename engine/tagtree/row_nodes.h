// The rows of a tagged table, and their cells.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

ITagTree::Node FindTableOfRow(const ITagTree::Node& row);
/// Also those in groups. What a table within a cell has is none of them.
ITagTree::Nodes CollectRows(const ITagTree::Node& table);
/// The ground of a row, which browsers tag as a kid of it, is none.
ITagTree::Nodes GetCells(const ITagTree::Node& row);
/// The innermost one; empty without one, and for the ground of a row.
ITagTree::Node FindCellAround(ITagTree::Node node);

}  // namespace lumarch
