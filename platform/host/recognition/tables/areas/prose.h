// Tells running text from the text of tables: lines of a paragraph break where the next word would not have fitted.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Marks the chunks that stand in columns of running text. No such text goes on where the ground of a row ends.
void MarkProse(const TableRules& rules, std::vector<ChunkLine>* lines);

/// Whether the line is justified and goes on with the paragraph above it, though some of its blanks are as wide as
/// between columns.
bool GoesOnInText(const std::vector<ChunkLine>& lines, size_t number);

}  // namespace host
