// The lines that are drawn between the rows and columns of a table.
#pragma once

#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

/// Thin lines, and edges of boxes, that cross the inside of a table; its frame is none. A line that is drawn in pieces
/// is one ruling.
struct Rulings {
  /// The highest first.
  std::vector<FloatRect> horizontal;
  /// From left to right.
  std::vector<FloatRect> vertical;
};

/// The table's rectangle and the rulings are in the space that the matrix leads to from the page.
Rulings CollectRulings(QPD_Page* page, const FloatMatrix& toUpright, const FloatRect& table);

}  // namespace lumarch
