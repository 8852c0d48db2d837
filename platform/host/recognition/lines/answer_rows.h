// Finds answers to choose from that stand side by side: "A Sydney   B Canberra   C Perth".
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Makes a line of each answer. All of them start where the first one does, so that they are items of one list. `lines`
/// are in reading order. Labels right below `pictures` name these, and are no answers.
void PartAnswers(const PagePieces& page, const std::vector<FloatRect>& pictures, bool isRightToLeft,
                 std::vector<LayoutLine>* lines);

}  // namespace host
