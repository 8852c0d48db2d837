// The rows that a table has in the structure already.
#pragma once

#include <vector>

#include "engine/order/table_plan.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Whoever wrote the document knew its rows. Where those that were recognised mix what stands in several cells or rows
/// of one tagged table, or part its rows because some cells have more lines than others, they become the rows of that
/// table.
void KeepKnownRows(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows);

/// The table that has heads, and on the page just these rows and cells, so that it can stay as it is. Empty without
/// one.
ITagTree::Node FindSameTable(CTagTree& tree, QPD_Page* page, const std::vector<PlannedRow>& rows,
                             const ContentPieces& framed);

}  // namespace lumarch
