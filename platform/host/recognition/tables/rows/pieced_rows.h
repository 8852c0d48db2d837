// Writers such as LaTeX draw the upright rules of a table row by row: where two pieces meet, a row ends.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// By line, the number of the pieces beside it, from 0; empty when no rule tells or not all tell the same.
std::vector<int> FindPieces(const PlacedLines& table);

}  // namespace host
