// Finds the tables on a page that a spreadsheet program has printed. Everything stands in one grid there, so that
// nothing has to be guessed from gaps; only where one table ends and the next begins.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Returns nothing when the page is not a printed spreadsheet. `lines` are all that it says outside of ruled tables.
/// `edges` part the columns that hold text, where the page shows them.
std::vector<TableArea> FindSpreadsheetTables(const PagePieces& page, const TableRules& rules,
                                             const std::vector<ChunkLine>& lines,
                                             const std::vector<double>& edges = {});

}  // namespace host
