// Finds the tables that stand between rules of one width.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/table_area.h"

namespace host {

/// Takes their text out of the lines, in which prose is marked.
std::vector<TableArea> TakeRuledAreas(std::vector<ChunkLine>* lines, const TableRules& rules);

}  // namespace host
