// Pieces that stand on one baseline, close enough to be read in one go.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct LayoutLine {
  /// Indexes into `PagePieces::texts`, from left to right.
  std::vector<int> pieces;
  FloatRect box;
  double baseline = 0;
  /// Size and weight of most of its letters.
  double size = 0;
  bool isBold = false;
};

/// Makes lines of the pieces with the given indexes, in the order of the content.
std::vector<LayoutLine> MakeLines(const PagePieces& page, const std::vector<int>& texts);

}  // namespace host
