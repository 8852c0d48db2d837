// The texts of a page as the cells that a spreadsheet program has painted, one by one.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// The lines with a chunk for each cell; its box is what is seen of it.
std::vector<ChunkLine> CellsOfSpreadsheet(const PagePieces& page, const TableRules& rules,
                                          const std::vector<ChunkLine>& lines);

/// The distance between baselines that so large a share of them keeps below, in font sizes.
double PitchOf(const std::vector<ChunkLine>& lines, double share);

/// Is the second one the next that was painted?
bool FollowsInPainting(const TextChunk& first, const TextChunk& second);

}  // namespace host
