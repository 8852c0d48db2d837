// Parts cells that stand as close as words. A spreadsheet leaves hardly a hair between the number at the right edge of
// one column and the text at the left edge of the next.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Counts how often the texts of the page have a blank between words, and how often they just move on to the next word.
/// Many writers only move on, and where a scan was read, each word is a text of its own.
struct WordGaps {
  explicit WordGaps(const PagePieces& page);

  int blanks = 0;
  int moves = 0;
};

/// Parts the chunks at narrow gaps that line up in many rows: these part columns. Words of one text, or with a blank
/// between them, are no cells.
void PartCloseCells(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines);

}  // namespace host
