// Headings that come again, such as "Plan, Actual, Plan, Actual", are told apart by those above them.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/placed_lines.h"

namespace host {

/// The lines of the head whose headings stand one over each turn of those below, with the columns of their turns;
/// empty for the others.
std::vector<std::vector<Placed>> PlaceOverTurns(const PlacedLines& table, int headLines);

/// Does the line above head the turns of the one below?
bool HeadsTurns(const ChunkLine& above, const ChunkLine& below);

}  // namespace host
