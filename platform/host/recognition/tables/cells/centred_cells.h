// Cells in the middle of their row, beside a text in two lines: the number and the sum of an article, say.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Moves cells that stand half a line below the first line of their row into that line, as if all cells began at the
/// top.
void PutCentredCellsInRows(std::vector<ChunkLine>* lines);

}  // namespace host
