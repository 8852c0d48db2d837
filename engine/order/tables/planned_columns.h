// Which columns the rows of a new table get in one that they are a part of.
#pragma once

#include "engine/order/pieces/tagged_page.h"
#include "engine/order/tables/table_plan.h"

namespace lumarch {

/// Puts the rows into the columns of the table that has their content now, where a column may be empty on their page.
/// False, with nothing done, when they have other columns.
bool TakeColumnsOf(const TaggedPage& page, const ITagTree::Node& table, std::vector<PlannedRow>& rows);

/// Returns the cell that has the content now; empty without one.
ITagTree::Node FindFormerCell(const TaggedPage& page, const PlannedCell& cell);

}  // namespace lumarch
