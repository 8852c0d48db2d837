// The names in the first column of a table head their rows; those in the second one when the first only counts them.
#pragma once

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Marks the cells of the first columns, as they are read, that name what the others of their row say.
void MarkRowHeads(const PagePieces& page, FoundTable* table);

}  // namespace host
