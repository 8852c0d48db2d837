// A table whose cells are drawn: each cell is what rules or the edges of filled boxes enclose.
#pragma once

#include <optional>

#include "platform/host/recognition/table_finder.h"
#include "platform/host/recognition/table_rules.h"

namespace host {

/// `texts` are the pieces inside the net. Nothing when it is no table: a frame, a diagram, the grid of a chart.
std::optional<FoundTable> BuildGridTable(const PagePieces& page, const RuleNet& net, const std::vector<int>& texts);

}  // namespace host
