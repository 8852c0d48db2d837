// Heads of several rows, in which some headings stand over others: "School | Pupils | Teachers" above "Girls | Boys".
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Returns the lines with the headings of each row of such a head in one of them, as if all cells began at the top. A
/// heading that reaches over several rows may stand in the middle or at the bottom of these, but was painted with the
/// first of them.
std::vector<ChunkLine> WithHeadingsInRows(const PagePieces& page, const TableRules& rules,
                                          std::vector<ChunkLine> lines);

}  // namespace host
