// Puts texts in the order in which they are read. They may have been painted in any.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Orders pieces of one line as they are read.
void OrderLine(const PagePieces& page, bool isRightToLeft, std::vector<int>* pieces);
/// Returns the pieces of several lines in the order in which right-to-left text is read.
std::vector<int> OrderFromRight(const PagePieces& page, std::vector<int> texts);
/// Returns the texts of a cell in the order in which its lines are read. Writers paint the letters and signs that a
/// font lacks behind all others.
std::vector<int> OrderByLines(const PagePieces& page, const std::vector<int>& texts);

}  // namespace host
