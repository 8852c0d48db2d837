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
  static Matrix Translation(double x, double y) { return {1, 0, 0, 1, x, y}; }
  FloatMatrix Rounded() const;

  bool operator==(const Matrix&) const = default;
  /// False for a matrix that maps everything to a line or a point; such a one is its own inverse here.
  bool IsInvertible() const;
  Matrix Inverse() const;

  double X(double x, double y) const { return a * x + c * y + e; }
  double Y(double x, double y) const { return b * x + d * y + f; }
  /// The smallest upright box around the mapped one.
  FloatRect Box(double left, double bottom, double right, double top) const;
  FloatRect Box(const FloatRect& box) const { return Box(box.left, box.bottom, box.right, box.top); }
};

/// Applies `first`, then `second`.
Matrix operator*(const Matrix& first, const Matrix& second);

}  // namespace host
