// Headings that stand over several others, such as "Morning" over the times before noon.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// The lines of the head, with the columns of all that each heading stands over.
std::vector<std::vector<Placed>> PlaceOverGroups(const PlacedLines& table, int headLines);

/// Does the heading stand in the middle above several texts of the line below?
bool StandsOverSeveral(const TextChunk& heading, const ChunkLine& below);

/// Does the line above have a heading over each group of those in the one below? The names of the rows need none.
bool HeadsGroups(const ChunkLine& above, const ChunkLine& below);
/// Those below may take two lines: the headings of single columns stand in the middle beside the others then.
bool HeadsGroups(const std::vector<ChunkLine>& lines, size_t above);

}  // namespace host
