// Cells by their place on the page, for content that has no tags to tell which one it is in.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the cell that a tagged table has at the point, an empty one before any other. Empty outside of tables.
ITagTree::Node FindCellAt(const TaggedPage& page, const FloatPoint& point);

/// Words of a cell may stand in the column of an empty cell in its row. Returns that cell; empty when there is none.
ITagTree::Node FindEmptyCellBeside(const TaggedPage& page, const ITagTree::Node& cell, const FloatPoint& point);

}  // namespace lumarch
