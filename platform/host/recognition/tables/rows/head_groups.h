// Headings that stand over several others, such as "Morning" over the times before noon, as far as places tell.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Whether the heading stands in the middle above several texts of the line below.
bool StandsOverSeveral(const TextChunk& heading, const ChunkLine& below);

/// Whether the line above has a heading over each group of headings in the line below. The names of the rows need none.
bool HeadsGroups(const ChunkLine& above, const ChunkLine& below);
/// Whether the line `above` has a heading over each group of headings below it. These may stand in two lines, where
/// those of single columns are in the middle beside the others.
bool HeadsGroups(const std::vector<ChunkLine>& lines, size_t above);

}  // namespace host
