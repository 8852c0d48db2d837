// Finds charts by their axes, with the numbers and names beside them, their titles and the legend.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"

namespace host {

/// Scales with sentences beside them are none: a timeline is text.
std::vector<Chart> FindPlottedCharts(const PagePieces& page);

}  // namespace host
