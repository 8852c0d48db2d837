// The rows of a table in which each line is one.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// By line, the number of its row behind the head. Empty unless the lines stand evenly, each with an entry in every
/// column, and the first column has room for more and none that goes on with a small letter. Signs in them may be a
/// little higher or lower.
std::vector<int> FindFullRows(const PlacedLines& table, int headLines);

}  // namespace host
