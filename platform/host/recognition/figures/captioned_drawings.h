// Finds drawings by the caption below them: boxes and arrows, pies, anything whose labels no axis tells.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"

namespace host {

bool CanHaveCaptionedDrawings(const PagePieces& page);

/// With all labels. What only rules are drawn in is none: that may be a table, a listing or a formula. `tables` are
/// those that the page has when such drawings are not known.
std::vector<Chart> FindCaptionedDrawings(const PagePieces& page, const std::vector<FloatRect>& tables,
                                         bool isRightToLeft);

}  // namespace host
