// Damaged files have places further away than any page reaches. There a step from one to the next is lost in rounding,
// and no whole number is large enough.
#pragma once

#include <algorithm>

namespace host {

/// The value as boxes and points can hold it. It is bounded, also when it is no number.
inline float Coordinate(double value) {
  constexpr double kFarthest = 1e9;
  return static_cast<float>(std::max(-kFarthest, std::min(kFarthest, value)));
}

}  // namespace host
