// Rows and cells that somebody has taken out of a table, and that become text, cells or a table again.
#pragma once

#include <utility>
#include <vector>

#include "engine/order/table_grid.h"
#include "engine/order/table_plan.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// For rows that are in no table: those of a tagged table that they stand between, or right above or below. Empty
/// elsewhere, and for what stands in one of its cells.
TableGrid::RowsAround FindRowsAround(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// Puts the new rows into the columns of that table, by their places on the page. False, and nothing done, when none of
/// them has several cells: those are titles.
bool TakeColumnsAround(CTagTree& tree, QPD_Page* page, const TableGrid::RowsAround& around,
                       std::vector<PlannedRow>& rows);

/// For content that is in no table and stands in several cells which are empty now: what belongs into each. Empty for
/// any other. The rest gets what stands between their rows, where others have been.
std::vector<std::pair<ITagTree::Node, ContentPieces>> ShareOutAmongCells(CTagTree& tree, QPD_Page* page,
                                                                         const ContentPieces& pieces,
                                                                         ContentPieces& rest);

}  // namespace lumarch
