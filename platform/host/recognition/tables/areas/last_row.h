// Where the last row of a table ends, when nothing is drawn below it.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Returns the last line of the last row, which may have a cell with more lines than the others. Such lines go on where
/// the ones above had no more room, or stand as such lines do in other rows. `first` and `last` are the first and the
/// last line with several texts.
size_t EndOfLastRow(const std::vector<ChunkLine>& lines, size_t first, size_t last);
/// Adds the lines in which long cells of the last row go on. They look like running text, and may reach below all other
/// cells.
void AddRestOfLastRow(const std::vector<ChunkLine>& all, std::vector<ChunkLine>* rows);

}  // namespace host
