// Parts cells that stand as close as words. A spreadsheet leaves hardly a hair between the number at the right edge of
// one column and the text at the left edge of the next.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunk_lines.h"

namespace host {

/// What lines up in many rows is a column, however narrow the gap. Words of one text, or with a blank between them, are
/// no cells.
void PartCloseCells(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines);

}  // namespace host
