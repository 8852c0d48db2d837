// Tells the columns of a printed spreadsheet. They run through the whole page, and each cell keeps to its own: text
// begins at the left edge, numbers end at the right one, and hardly a hair parts the two.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Returns the edges between the columns, from left to right. They are chosen so that as few columns as possible hold
/// two cells of a line, and few cells reach over an edge. Each chunk is a cell.
std::vector<double> FindSpreadsheetEdges(const std::vector<ChunkLine>& rows);

}  // namespace host
