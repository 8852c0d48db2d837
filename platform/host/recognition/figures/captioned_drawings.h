// Finds drawings by the caption below them: boxes and arrows, pies, anything whose labels no axis tells.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"

namespace host {

/// With all labels. What only rules are drawn in is none: that may be a table, a listing or a formula.
std::vector<Chart> FindCaptionedDrawings(const PagePieces& page);

}  // namespace host
