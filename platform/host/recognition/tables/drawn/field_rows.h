// The tables without lines that hold nothing but fields below their heads.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Finds the tables of fields outside of the known tables and forms, and takes their heads out of the lines.
std::vector<FoundTable> TakeRowsOfFields(const PagePieces& page, const TableRules& rules,
                                         const std::vector<FloatRect>& known, std::vector<ChunkLine>* lines);

}  // namespace host
