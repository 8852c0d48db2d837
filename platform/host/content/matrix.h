// Affine maps in double precision. Content is placed by long chains of them, and a page must not move by a hair when it
// is written back; the operations of the host round to `FloatMatrix` at the very end.
#pragma once

#include "platform/interface/types.h"

namespace host {

/// Maps (x, y) to (a x + c y + e, b x + d y + f).
struct Matrix {
  double a = 1;
  double b = 0;
  double c = 0;
  double d = 1;
  double e = 0;
  double f = 0;

  static Matrix From(const FloatMatrix& matrix);
  FloatMatrix Rounded() const;

  bool IsIdentity() const { return *this == Matrix(); }
  bool operator==(const Matrix&) const = default;

  /// The smallest upright box around the mapped one.
  FloatRect Box(double left, double bottom, double right, double top) const;
  FloatRect Box(const FloatRect& box) const { return Box(box.left, box.bottom, box.right, box.top); }
};

/// Applies `first`, then `second`.
Matrix operator*(const Matrix& first, const Matrix& second);

}  // namespace host
