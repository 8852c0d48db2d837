// Tables that stand side by side, such as the programmes of several stations. They share lines by chance, but a table
// is painted row by row, and each of these as a whole.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Returns the lines of a page in four parts: what stands above two such tables, each of them, and what stands below.
/// Returns nothing when there are no such tables.
std::vector<std::vector<ChunkLine>> PartPaintedApart(const std::vector<ChunkLine>& lines);

}  // namespace host
