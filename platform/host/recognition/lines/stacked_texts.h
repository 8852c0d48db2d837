// Texts of one line that stand above and below each other: the parts of a fraction, the limits of a sum, the month and
// the year beside a large day.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Takes the pieces of a line from left to right, and reads such texts one after the other: nothing comes between the
/// letters of a word.
void PartStacks(const PagePieces& page, std::vector<int>* pieces);

}  // namespace host
