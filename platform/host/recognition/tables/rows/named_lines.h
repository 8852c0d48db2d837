// Keys, commands and the like, line by line with what they do.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Two columns, the names in a look that nothing beside them has, such as that of a typewriter. Each line has an
/// entry in both, or goes on with the second one.
bool SaysWhatNamesMean(const PlacedLines& table);

/// Bold names in front of plain values, from the first row on? Those that matter most may be bold, too.
bool HasBoldNames(const PlacedLines& table);

/// By line, the number of its row in such a table; nothing for others.
std::vector<int> FindNamedRows(const PlacedLines& table);

}  // namespace host
