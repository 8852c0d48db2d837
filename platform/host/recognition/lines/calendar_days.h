// Finds days beside what happens on them, as on the leaf of a calendar: "4" above "June", or "JUNE" above "4".
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Returns the month that stands above or below the number of a day; null when there is none. With a month the number
/// is no label of what stands beside it. The lines are in the order of painting, and `day` is one of them.
LayoutLine* MonthOf(const PagePieces& page, const LayoutLine& day, std::vector<LayoutLine>* lines);

/// Makes one line of each such day and its month. `days` are the pieces of the numbers.
void JoinDays(const PagePieces& page, const std::vector<std::vector<int>>& days, std::vector<LayoutLine>* lines);

}  // namespace host
