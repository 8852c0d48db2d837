// Finds displayed formulas: fractions, sums and matrices, whose parts stand above and beside each other.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class LineTraits;

/// Makes one line of all parts of a formula, in the order in which it is read aloud. The lines are in the order of
/// painting.
void JoinFormulas(const PagePieces& page, const LineTraits& traits, std::vector<LayoutLine>* lines);

}  // namespace host
