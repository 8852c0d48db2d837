// Which rows head a table whose cells are drawn.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"

namespace host {

/// A table that begins with data has no head. False where there is no table: for the head of rows without a net, and
/// for the stories of a newsletter. The edges are those of its columns.
bool MarkHeadOfGrid(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges,
                    FoundTable* table);

}  // namespace host
