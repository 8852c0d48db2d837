// Columns set as of a typewriter may stand as close as words.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Parts the chunks where every line is blank, and most have more than a blank between words: all letters are equally
/// wide here. The lines must be those of a table that a person has framed, for code has such places, too.
void PartTypewriterColumns(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines);

}  // namespace host
