// Finds drawings by the caption below them: boxes and arrows, pies, anything whose labels no axis tells.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"

namespace host {

bool CanHaveCaptionedDrawings(const PagePieces& page);

/// Finds these drawings with all their labels. What consists of rules alone doesn't count: it may be a table, a listing
/// or a formula. `tables` are the tables that the page has if no such drawing is known.
std::vector<Chart> FindCaptionedDrawings(const PagePieces& page, const std::vector<FloatRect>& tables,
                                         bool isRightToLeft);

}  // namespace host
