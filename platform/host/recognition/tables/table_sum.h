// Finds the sum of a table, which often stands alone below its last column, outside of all rules.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Gives a table a last row when its sum stands so. `lines` are those of the page, from top to bottom.
void AddSums(const PagePieces& page, const std::vector<ChunkLine>& lines, std::vector<FoundTable>* tables);

}  // namespace host
