// A table is painted cell by cell and row by row: a cell with several lines is finished before the next one begins.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Tells for each line whether it and all lines below were painted behind all that stands above. If so, no cell goes on
/// in it that has another one beside it.
std::vector<bool> FindLinesPaintedLater(const std::vector<ChunkLine>& lines);

/// Whether nothing else was painted between the texts of the lines.
bool ArePaintedAsOne(std::span<const ChunkLine> lines);

}  // namespace host
