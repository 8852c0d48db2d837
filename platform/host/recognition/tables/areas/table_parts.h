// Decides whether an area is one table or two, by how well its texts fill their columns either way.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Returns the lines above and below a blank one where another table begins, with a head and columns of its own.
/// Returns nothing when the area is better read as one table.
std::vector<std::vector<ChunkLine>> PartAtBlankLine(const std::vector<ChunkLine>& lines, const TableArea& area,
                                                    const TableRules& rules);

}  // namespace host
