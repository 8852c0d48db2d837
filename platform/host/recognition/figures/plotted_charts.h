// Finds charts by their axes, with the numbers and names beside them, their titles and the legend.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"

namespace host {

/// Finds charts with axes or bars. A scale with sentences beside it is no chart: a timeline is text.
std::vector<Chart> FindPlottedCharts(const PagePieces& page);

}  // namespace host
