// Orders texts of one line that stand above and below each other: the parts of a fraction, the limits of a sum, the
// month and the year beside a large day.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Puts such texts one behind the other, so that nothing comes between the letters of a word. The pieces are those of
/// one line, from left to right.
void PartStacks(const PagePieces& page, std::vector<int>* pieces);

}  // namespace host
