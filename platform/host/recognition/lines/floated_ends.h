// Finds the ends of lines that stand at the edge of their column, such as the years beside the jobs of a CV. Browsers
// paint what floats there before all other text.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Puts each such end behind the line that it ends. The lines are in the order of painting.
void PutFloatedEnds(std::vector<LayoutLine>* lines);

}  // namespace host
