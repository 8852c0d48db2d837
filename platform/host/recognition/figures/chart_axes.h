// Finds the axes of charts: numbers in equal steps, each beside its tick or the line that its value is read off.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct ChartAxis {
  /// Whether the numbers stand above each other.
  bool isUpright = true;
  FloatRect numbers;
  FloatRect ticks;
  /// The size and the typeface of the numbers.
  double size = 0;
  size_t face = 0;
  /// Whether the numbers stand in the corners of a grid rather than beside its lines. Forms and calendars have such
  /// numbers, too, so this axis counts only if another one runs across it.
  bool isShifted = false;
};

/// Finds all axes of the page. Numbers with lines between them are cells of a table and make none.
std::vector<ChartAxis> FindAxes(const PagePieces& page);

}  // namespace host
