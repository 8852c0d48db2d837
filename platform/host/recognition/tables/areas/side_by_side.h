// Texts that stand side by side and look like one table, such as an address and the data of a letter. The order of the
// content tells: a table is painted row by row, each of these texts as a whole.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// The lines of the page in parts: each of the texts in the area, and what stands above and below them. Nothing when
/// the area holds no such texts.
std::vector<std::vector<ChunkLine>> PartSideBySide(const std::vector<ChunkLine>& lines, const TableArea& area);

}  // namespace host
