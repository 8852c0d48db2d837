// Where text stands inside its text object (BT ... ET).
#pragma once

#include "platform/host/base/matrix.h"

namespace host {

struct TextPlace {
  /// As the last Tm set it.
  Matrix matrix;
  /// The start of the line, moved there by Td, TD and T*.
  double lineX = 0;
  double lineY = 0;
  /// How far the text shown since has moved on.
  double shiftX = 0;
  double shiftY = 0;

  /// Text space to user space.
  Matrix Total() const { return Matrix::Translation(lineX + shiftX, lineY + shiftY) * matrix; }
};

}  // namespace host
