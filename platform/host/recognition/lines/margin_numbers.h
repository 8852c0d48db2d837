// Finds numbers that count the paragraphs of a judgment in the margin. Browsers paint them all before the text, or each
// behind its paragraph.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Returns for each line whether it is such a number. `labels` are the labels that the lines are by themselves. Numbers
/// that stand as far from each other as lines may count these, and are left out.
std::vector<bool> FindMarginNumbers(const std::vector<LayoutLine>& lines, const std::vector<LineLabel>& labels);

}  // namespace host
