// Parts cells that stand as close as words. A spreadsheet leaves hardly a hair between the number at the right edge of
// one column and the text at the left edge of the next.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Within its texts, does the page put blanks between words? Many writers just move on from one to the next, and where
/// a scan was read, each word is a text of its own.
struct WordGaps {
  explicit WordGaps(const PagePieces& page);

  int blanks = 0;
  int moves = 0;
};

/// What lines up in many rows is a column, however narrow the gap. Words of one text, or with a blank between them, are
/// no cells.
void PartCloseCells(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines);

}  // namespace host
