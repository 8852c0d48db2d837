// The texts of a page as the cells that a spreadsheet program has painted, one by one.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Returns the lines with a chunk for each cell. The box of a chunk is the visible part of its text.
std::vector<ChunkLine> CellsOfSpreadsheet(const PagePieces& page, const TableRules& rules,
                                          const std::vector<ChunkLine>& lines);

/// Returns the distance between baselines that the given share of all distances keeps below, in font sizes.
double PitchOf(const std::vector<ChunkLine>& lines, double share);

/// Whether the second text was painted right behind the first one.
bool FollowsInPainting(const TextChunk& first, const TextChunk& second);

}  // namespace host
