// Texts that stand side by side and look like one table, such as an address and the data of a letter. The order of the
// content tells: a table is painted row by row, each of these texts as a whole.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Returns the lines of the page in four parts: what stands above the two texts in the area, each of them, and what
/// stands below. Returns nothing when the area holds no such texts.
std::vector<std::vector<ChunkLine>> PartSideBySide(const std::vector<ChunkLine>& lines, const TableArea& area);

}  // namespace host
