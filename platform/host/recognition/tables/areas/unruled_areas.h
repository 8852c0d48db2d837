// Finds the tables whose text alone shows that it stands in columns.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Returns the areas from top to bottom. Prose must be marked in the lines.
std::vector<TableArea> FindUnruledAreas(const std::vector<ChunkLine>& lines, const TableRules& rules);

}  // namespace host
