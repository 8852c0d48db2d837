// Tables that stand side by side, such as the programmes of several stations. They share lines by chance, but a table
// is painted row by row, and each of these as a whole.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// The lines of a page in parts: two such tables, each with what was painted with it, and what stands above and below
/// them. Nothing without any.
std::vector<std::vector<ChunkLine>> PartPaintedApart(const std::vector<ChunkLine>& lines);

}  // namespace host
