// Finds the axes of charts: numbers in equal steps, each beside its tick or the line that its value is read off.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct ChartAxis {
  /// Its numbers stand above each other.
  bool isUpright = true;
  FloatRect numbers;
  FloatRect ticks;
  /// Those of its numbers.
  double size = 0;
  size_t face = 0;
  /// The numbers stand in the corners of a grid rather than beside its lines. So do those of a form or a calendar,
  /// unless another axis runs across.
  bool isShifted = false;
};

/// Numbers with lines between them are cells of a table.
std::vector<ChartAxis> FindAxes(const PagePieces& page);

}  // namespace host
