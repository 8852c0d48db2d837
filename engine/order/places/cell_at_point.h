// Cells by their place on the page, for content that has no tags to tell which one it is in.
#pragma once

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// The cell that a tagged table has there, an empty one before any other. Empty outside of tables.
ITagTree::Node FindCellAt(const TaggedPage& page, const FloatPoint& point);

/// For words of a cell that stand in the column of an empty one in its row: that one. Else empty.
ITagTree::Node FindEmptyCellBeside(const TaggedPage& page, const ITagTree::Node& cell, const FloatPoint& point);

}  // namespace lumarch
