// Small questions about rectangles that the host does not answer.
#pragma once

#include <algorithm>
#include <vector>

#include "platform/interface/geometry.h"

namespace lumarch {

/// Lines without thickness have an extent too. What paints nothing, such as a text of blanks, is a point at the origin
/// of its list.
inline bool HasExtent(const FloatRect& rect) { return rect.left != rect.right || rect.bottom != rect.top; }

inline FloatPoint GetCentre(const FloatRect& rect) {
  return {(rect.left + rect.right) / 2, (rect.bottom + rect.top) / 2};
}

/// By how much one would have to grow on all sides to touch the other; negative when they overlap.
inline float GetGap(const FloatRect& a, const FloatRect& b) {
  return std::max({a.left - b.right, b.left - a.right, a.bottom - b.top, b.bottom - a.top});
}

/// Around all that have an extent; all zero when none has.
inline FloatRect Unite(const std::vector<FloatRect>& rects) {
  FloatRect all;
  for (const FloatRect& rect : rects) all = FloatRectUnion(all, rect);
  return all;
}

}  // namespace lumarch
