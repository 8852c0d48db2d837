// Tells whether the grounds of a table show all of its cells. Often only the values have one, or the head, and cells of
// one colour that touch look like one.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Whether most text beside the grounds in the box stands in line with text on them. It names the rows then, or adds
/// them up.
bool GoesOnBeside(const std::vector<ChunkLine>& lines, const FloatRect& box);

/// Whether each cell of the table has its own ground, and no row or column goes on outside of these. `table` was made
/// of nothing but grounds, and `lines` are those of the page.
bool HaveAllCellsGrounds(const std::vector<ChunkLine>& lines, const FoundTable& table);

}  // namespace host
