// Tells which texts stand on one line. Raised and lowered signs stand on that of their letter.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Returns the pieces `texts` by line, from top to bottom.
std::vector<std::vector<int>> TextsByLine(const PagePieces& page, const std::vector<int>& texts);

}  // namespace host
