// The rows of a table in which each line is one.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Returns the row of each line, counted behind the head. Returns nothing unless the rows stand evenly, each with an
/// entry in every column, and the first column has room for more in each row. Signs may stand a little higher or lower
/// than their row.
std::vector<int> FindFullRows(const PlacedLines& table, int headLines);

}  // namespace host
