// Days beside what happens on them, as on the leaf of a calendar: "4" above "June", or "JUNE" above "4".
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// The month of a number among the lines, which go as they were painted; null without one. With it the number is no
/// label of what stands beside it.
LayoutLine* MonthOf(const PagePieces& page, const LayoutLine& day, std::vector<LayoutLine>* lines);

/// Makes one line of each such day and its month. The days are told by their pieces.
void JoinDays(const PagePieces& page, const std::vector<std::vector<int>>& days, std::vector<LayoutLine>* lines);

}  // namespace host
