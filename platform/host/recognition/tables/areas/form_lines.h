// The lines of a form. Their labels stand in columns like the cells of a table, with the fields between them.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Marks the lines in which each text has a field right behind it or right below, or belongs to the one before, as a
/// unit does. Without rules they make no table: they are read one by one, label and field in turn. Below heads they do.
void MarkFormLines(const std::vector<FloatRect>& fields, std::vector<ChunkLine>* lines);

}  // namespace host
