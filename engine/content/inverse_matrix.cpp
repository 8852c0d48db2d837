/*
 * Inverts an affine matrix in double precision by way of its determinant.
 */
#include "engine/content/inverse_matrix.h"

#include <cmath>

namespace lumarch {

FloatMatrix InvertMatrix(const FloatMatrix& m) {
  const double determinant = static_cast<double>(m.a) * m.d - static_cast<double>(m.b) * m.c;
  // A determinant so small that its reciprocal overflows counts as zero.
  if (determinant == 0 || !std::isfinite(1 / determinant)) return {};
  // For a=2, d=4, e=6, f=8 and b=c=0 the determinant is 8, and the result is a=0.5, d=0.25, e=-3,
  // f=-2.
  return {static_cast<float>(m.d / determinant),
          static_cast<float>(-m.b / determinant),
          static_cast<float>(-m.c / determinant),
          static_cast<float>(m.a / determinant),
          static_cast<float>((static_cast<double>(m.c) * m.f - static_cast<double>(m.d) * m.e) / determinant),
          static_cast<float>((static_cast<double>(m.b) * m.e - static_cast<double>(m.a) * m.f) / determinant)};
}

}  // namespace lumarch
