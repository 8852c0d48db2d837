// Columns of a drawn table that stand beside the names with nothing between: where the current year is tinted, say, the
// one before is left on the ground of the names.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Returns the upright rules that would part the undrawn columns, cell by cell. No rule goes through a text that
/// reaches over several columns.
std::vector<TableRule> FindUndrawnRules(const ChunkReader& reader, const FoundTable& table);

}  // namespace host
