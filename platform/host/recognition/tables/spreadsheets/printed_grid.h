// A spreadsheet may be printed with its grid. The rules then run around all that it says, and tell no table.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Returns the tables in the printed grid of a spreadsheet. Returns nothing when the page has no grid, or when each net
/// of rules is one table. `texts` are all that the page says, ordered by their baselines.
std::vector<TableArea> FindTablesInPrintedGrid(const PagePieces& page, const TableRules& rules,
                                               const std::vector<int>& texts);

}  // namespace host
