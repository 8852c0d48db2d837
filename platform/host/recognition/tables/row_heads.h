// Finds the cells that head their rows: the names in the first column, or those in the second one when the first only
// counts the rows.
#pragma once

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Marks the cells that name what the others of their row say. They stand in the first columns, as the table is read.
void MarkRowHeads(const PagePieces& page, FoundTable* table);

}  // namespace host
