// Finds the first line of a head whose second one has nothing over the names of the rows, such as "Region, Visitors"
// above "2023, 2024".
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Finds what heads the names of the rows, and all other columns together, when it stands right above the area.
void FindCornerHeads(const std::vector<ChunkLine>& lines, TableArea* area);

}  // namespace host
