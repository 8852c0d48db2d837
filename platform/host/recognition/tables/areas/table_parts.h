// One table or two? Both readings of an area stand against each other, judged by how well its texts fill their columns.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// The lines above and below a blank one where another table begins, with a head and columns of its own; nothing when
/// the area is better read as one.
std::vector<std::vector<ChunkLine>> PartAtBlankLine(const std::vector<ChunkLine>& lines, const TableArea& area,
                                                    const TableRules& rules);

}  // namespace host
