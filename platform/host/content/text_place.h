// Where text stands inside its text object (BT ... ET).
#pragma once

#include "platform/host/base/matrix.h"

namespace host {

struct TextPlace {
  /// The matrix that the last Tm set.
  Matrix matrix;
  /// The start of the line. Td, TD and T* move it.
  double lineX = 0;
  double lineY = 0;
  /// How far the text that was shown since then has moved on.
  double shiftX = 0;
  double shiftY = 0;

  /// The matrix from text space to user space.
  Matrix Total() const { return Matrix::Translation(lineX + shiftX, lineY + shiftY) * matrix; }
};

}  // namespace host
