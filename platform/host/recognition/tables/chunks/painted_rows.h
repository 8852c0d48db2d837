// A table is painted cell by cell and row by row: a cell with several lines is finished before the next one begins.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// By line: was all of it, and of those below, painted behind all that stands above? Then no cell goes on in it that
/// has another one beside it.
std::vector<bool> FindLinesPaintedLater(const std::vector<ChunkLine>& lines);

/// Was nothing else painted between their texts?
bool ArePaintedAsOne(std::span<const ChunkLine> lines);

}  // namespace host
