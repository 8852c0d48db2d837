// The names in the first column of a table head their rows.
#pragma once

#include "platform/host/recognition/tables/table_finder.h"

namespace host {

/// Marks the cells of the first column, as it is read, where they name what the others of their row say.
void MarkRowHeads(const PagePieces& page, FoundTable* table);

}  // namespace host
