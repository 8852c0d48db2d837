// Columns of a drawn table that stand beside the names with nothing between: where the current year is tinted, say, the
// one before is left on the ground of the names.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// The upright rules that would part them, cell by cell. What reaches over several columns keeps its room.
std::vector<TableRule> FindUndrawnRules(const ChunkReader& reader, const FoundTable& table);

}  // namespace host
