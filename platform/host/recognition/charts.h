// Where a page shows charts. Their labels stand in rows and columns like those of a table.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// The places of curves and what frames them, labels beside the axes included.
std::vector<FloatRect> FindCharts(const PagePieces& page);

}  // namespace host
