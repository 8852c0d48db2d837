// Which rows head a table whose cells are drawn.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"

namespace host {

/// Marks the rows that head the table. A table that begins with data has none. Returns false if the cells are no table:
/// if they only head rows that stand below them without a net, or hold the stories of a newsletter. `edges` are those
/// of the columns.
bool MarkHeadOfGrid(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges,
                    FoundTable* table);

}  // namespace host
