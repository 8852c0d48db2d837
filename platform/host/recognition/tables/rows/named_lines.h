// Keys, commands and the like, line by line with what they do.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Whether the table has two columns, one of them of names in a look that the other doesn't have, such as that of a
/// typewriter. Each line has an entry in both, or goes on with the second one.
bool SaysWhatNamesMean(const PlacedLines& table);

/// Whether bold names stand in front of plain values, from the first row on. A few values that matter most may be bold,
/// too.
bool HasBoldNames(const PlacedLines& table);

/// Returns the row of each line if `SaysWhatNamesMean` is true for the table, and nothing for others.
std::vector<int> FindNamedRows(const PlacedLines& table);

}  // namespace host
