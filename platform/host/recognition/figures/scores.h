// Finds music by its staves, with the notes and signs on, above and below them.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"

namespace host {

/// Finds all scores of the page. Staves that bar lines join are one score.
std::vector<Chart> FindScores(const PagePieces& page);

}  // namespace host
