// Rows and cells that somebody has taken out of a table, and that become text, cells or a table again.
#pragma once

#include <utility>
#include <vector>

#include "engine/order/table_plan.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The row of a tagged table that content without tags stands right above, with another one above it. Empty elsewhere,
/// and for what stands in one of its cells.
ITagTree::Node FindRowBelow(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// Puts the new rows into the columns of that table, by their places on the page. False, and nothing done, when none of
/// them has several cells: those are titles.
bool TakeColumnsAround(CTagTree& tree, QPD_Page* page, const ITagTree::Node& rowBelow, std::vector<PlannedRow>& rows);

/// For content without tags that stands in several cells which are empty now: what belongs into each. Empty for any
/// other.
std::vector<std::pair<ITagTree::Node, ContentPieces>> ShareOutAmongCells(CTagTree& tree, QPD_Page* page,
                                                                         const ContentPieces& pieces);

}  // namespace lumarch
