// In which order texts are read, which may have been painted in any.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Orders pieces of one line as they are read.
void OrderLine(const PagePieces& page, bool isRightToLeft, std::vector<int>* pieces);
/// Pieces of several lines as they are read in right-to-left text.
std::vector<int> OrderFromRight(const PagePieces& page, std::vector<int> texts);
/// The texts of a cell as its lines are read. Writers paint the letters and signs that a font lacks behind all others.
std::vector<int> OrderByLines(const PagePieces& page, const std::vector<int>& texts);

}  // namespace host
