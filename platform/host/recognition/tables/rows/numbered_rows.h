// The rows of a table that has a number in each: 1, 2, 3 and so on, say.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// For each line its row, those of the head excepted. Empty when no column tells it.
std::vector<int> FindNumberedRows(const PlacedLines& table, int headLines);

}  // namespace host
