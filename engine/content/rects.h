// Small questions about rectangles that the host does not answer.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// Lines without thickness have an extent too. What paints nothing, such as a text of blanks, is a point at the origin
/// of its list.
inline bool HasExtent(const FloatRect& rect) { return rect.left != rect.right || rect.bottom != rect.top; }

inline FloatPoint GetCentre(const FloatRect& rect) {
  return {(rect.left + rect.right) / 2, (rect.bottom + rect.top) / 2};
}

}  // namespace lumarch
