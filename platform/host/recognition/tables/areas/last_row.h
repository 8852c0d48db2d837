// Where the last row of a table ends, when nothing is drawn below it.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// The last row may have a cell with more lines than the others. They go on where the ones above had no more room, or
/// stand as such lines do in other rows. Takes the first and the last line in which several texts stand.
size_t EndOfLastRow(const std::vector<ChunkLine>& lines, size_t first, size_t last);
/// Long cells, which look like running text, may go on below all that is left of the others.
void AddRestOfLastRow(const std::vector<ChunkLine>& all, std::vector<ChunkLine>* rows);

}  // namespace host
