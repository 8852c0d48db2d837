// The rows of a table that has a number in each: 1, 2, 3 and so on, say.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Returns the row of each line, counted behind the head. Returns nothing when no column numbers the rows.
std::vector<int> FindNumberedRows(const PlacedLines& table, int headLines);

}  // namespace host
