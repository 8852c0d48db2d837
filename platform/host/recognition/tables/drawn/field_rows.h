// The tables without lines that hold nothing but fields below their heads.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Beside the tables that are known. Takes the heads out of the lines.
std::vector<FoundTable> TakeRowsOfFields(const PagePieces& page, const TableRules& rules,
                                         const std::vector<FoundTable>& known, std::vector<ChunkLine>* lines);

}  // namespace host
