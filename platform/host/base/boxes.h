// Boxes of page objects. Only a box without width and height is empty: a thin rule has one of them.
#pragma once

#include <algorithm>
#include <cmath>

#include "platform/host/base/matrix.h"

namespace host {

inline bool IsEmpty(const FloatRect& box) { return box.left == box.right && box.bottom == box.top; }

/// True for a box that is neither thin nor turned inside out.
inline bool HasArea(const FloatRect& box) { return box.left < box.right && box.bottom < box.top; }

inline double Area(const FloatRect& box) { return double(box.right - box.left) * (box.top - box.bottom); }

inline FloatRect Ordered(const FloatRect& box) {
  return {std::min(box.left, box.right), std::min(box.bottom, box.top), std::max(box.left, box.right),
          std::max(box.bottom, box.top)};
}

/// The smallest box around both; an empty one counts for nothing.
inline FloatRect Union(const FloatRect& a, const FloatRect& b) {
  if (IsEmpty(a)) return b;
  if (IsEmpty(b)) return a;
  return {std::min(a.left, b.left), std::min(a.bottom, b.bottom), std::max(a.right, b.right), std::max(a.top, b.top)};
}

/// What both cover; a box turned inside out when they are apart.
inline FloatRect Common(const FloatRect& a, const FloatRect& b) {
  return {std::max(a.left, b.left), std::max(a.bottom, b.bottom), std::min(a.right, b.right), std::min(a.top, b.top)};
}

inline bool HoldsCenter(const FloatRect& outer, const FloatRect& box) {
  const float x = (box.left + box.right) / 2;
  const float y = (box.bottom + box.top) / 2;
  return x >= outer.left && x <= outer.right && y >= outer.bottom && y <= outer.top;
}

/// True when one stands above the other at least in part.
inline bool AreStacked(const FloatRect& a, const FloatRect& b) { return a.left < b.right && b.left < a.right; }

/// True for boxes that stand below each other, at least with half of their width.
inline bool ShareColumn(const FloatRect& a, const FloatRect& b) {
  constexpr float kSameColumn = 0.5;  // of the narrower one
  return std::min(a.right, b.right) - std::max(a.left, b.left) >
         kSameColumn * std::min(a.right - a.left, b.right - b.left);
}

/// True for boxes that stand beside each other, at least with half of their height. Rows of a table are such, too.
template <typename Box>
bool AreBeside(const Box& a, const Box& b) {
  return 2 * (std::min(a.top, b.top) - std::max(a.bottom, b.bottom)) > std::min(a.top - a.bottom, b.top - b.bottom);
}

/// The width of the white between two boxes, across or upwards. 0 when they touch, negative when they overlap.
inline float Gap(const FloatRect& a, const FloatRect& b) {
  return std::max({a.left - b.right, b.left - a.right, a.bottom - b.top, b.bottom - a.top});
}

/// The width of the white between two boxes; 0 when they overlap.
inline float Distance(const FloatRect& a, const FloatRect& b) { return std::max(0.f, Gap(a, b)); }

/// How far the box sticks out of the other one at most. Negative when it lies within all sides.
inline float Overhang(const FloatRect& box, const FloatRect& outer) {
  return std::max({outer.left - box.left, box.right - outer.right, outer.bottom - box.bottom, box.top - outer.top});
}

/// Adds a distance of user space on all sides.
inline FloatRect Widened(const FloatRect& box, double distance, const Matrix& user) {
  const auto x = static_cast<float>(distance * std::hypot(user.a, user.c));
  const auto y = static_cast<float>(distance * std::hypot(user.b, user.d));
  return {box.left - x, box.bottom - y, box.right + x, box.top + y};
}

}  // namespace host
