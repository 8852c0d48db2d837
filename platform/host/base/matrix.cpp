/*
 * Does the arithmetic of affine maps in double precision; `Rounded` and `Box` are where values
 * become floats.
 */
#include "platform/host/base/matrix.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/coordinate.h"

namespace host {

Matrix Matrix::From(const FloatMatrix& matrix) { return {matrix.a, matrix.b, matrix.c, matrix.d, matrix.e, matrix.f}; }

FloatMatrix Matrix::Rounded() const {
  return {static_cast<float>(a), static_cast<float>(b), static_cast<float>(c),
          static_cast<float>(d), static_cast<float>(e), static_cast<float>(f)};
}

bool Matrix::IsInvertible() const {
  const double determinant = a * d - b * c;
  // An overflowed or undefined determinant is refused as well, since dividing by it would spoil
  // all six numbers.
  return std::isfinite(determinant) && std::abs(determinant) > 1e-30;
}

Matrix Matrix::Inverse() const {
  if (!IsInvertible()) return *this;
  const double determinant = a * d - b * c;
  // For {2, 0, 0, 4, 10, 20} the determinant is 8 and the inverse {0.5, 0, 0, 0.25, -5, -5}, which
  // takes (10, 20) back to (0, 0).
  return {d / determinant,
          -b / determinant,
          -c / determinant,
          a / determinant,
          (c * f - d * e) / determinant,
          (b * e - a * f) / determinant};
}

FloatRect Matrix::Box(double left, double bottom, double right, double top) const {
  // A rotation can make any corner the outermost one, so all four are mapped.
  const auto [minX, maxX] = std::minmax({X(left, bottom), X(right, bottom), X(left, top), X(right, top)});
  const auto [minY, maxY] = std::minmax({Y(left, bottom), Y(right, bottom), Y(left, top), Y(right, top)});
  return {Coordinate(minX), Coordinate(minY), Coordinate(maxX), Coordinate(maxY)};
}

Matrix operator*(const Matrix& first, const Matrix& second) {
  // The order matters: doubling and then moving by 10 takes x = 3 to 16, the other way round to
  // 26.
  return {first.a * second.a + first.b * second.c,
          first.a * second.b + first.b * second.d,
          first.c * second.a + first.d * second.c,
          first.c * second.b + first.d * second.d,
          first.e * second.a + first.f * second.c + second.e,
          first.e * second.b + first.f * second.d + second.f};
}

}  // namespace host
