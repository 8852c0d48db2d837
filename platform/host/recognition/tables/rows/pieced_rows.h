// Writers such as LaTeX draw the upright rules of a table row by row: where two pieces meet, a row ends.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Returns for each line the number of the pieces beside it, from 0. Returns nothing when no rule has pieces, or when
/// the rules tell different rows.
std::vector<int> FindPieces(const PlacedLines& table);

}  // namespace host
