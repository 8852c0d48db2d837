// Columns set as of a typewriter may stand as close as words.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// All letters take the same room there: what is blank in every line, and wider than a blank in most, parts columns.
/// For lines of which a person says that they are a table, as those of code have such places too.
void PartTypewriterColumns(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines);

}  // namespace host
