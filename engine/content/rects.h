// Small questions about rectangles that the host does not answer.
#pragma once

#include <algorithm>
#include <vector>

#include "platform/interface/drawing.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

/// Whether the rectangle has any extent. Lines without thickness have one, too. What paints nothing, such as a text of
/// blanks, is a point at the origin of its list.
inline bool HasExtent(const FloatRect& rect) { return rect.left != rect.right || rect.bottom != rect.top; }

inline FloatPoint GetCentre(const FloatRect& rect) {
  return {(rect.left + rect.right) / 2, (rect.bottom + rect.top) / 2};
}

inline float GetArea(const FloatRect& rect) { return (rect.right - rect.left) * (rect.top - rect.bottom); }

/// Returns by how much one rectangle would have to grow on all sides to touch the other; negative when they overlap.
inline float GetGap(const FloatRect& a, const FloatRect& b) {
  return std::max({a.left - b.right, b.left - a.right, a.bottom - b.top, b.bottom - a.top});
}

/// Whether objects with these boxes may cover each other. Strokes are wider than the paths that the boxes are made of.
inline bool MayPaintOver(const FloatRect& a, const FloatRect& b) {
  constexpr float kStroke = 2;
  return GetGap(a, b) <= kStroke;
}

/// Whether the rectangles have more than a corner in common.
inline bool Meet(FloatRect a, const FloatRect& b) {
  FloatRectIntersect(&a, b);
  return HasExtent(a);
}

/// Returns the box around what the clip leaves of the object, in the space of its list.
inline FloatRect GetVisibleBox(QPD_PageObject* object) {
  FloatRect box = PageObjectGetBBox(object);
  QPD_ClipPath* clip = PageObjectGetClipPath(object);
  if (ClipPathIsSet(clip)) FloatRectIntersect(&box, ClipPathGetBBox(clip));
  return box;
}

/// Returns the box around all rectangles that have an extent; all zero when none has.
inline FloatRect Unite(const std::vector<FloatRect>& rects) {
  FloatRect all;
  for (const FloatRect& rect : rects) all = FloatRectUnion(all, rect);
  return all;
}

/// Returns how often the page is turned clockwise by a right angle when it is shown: 0 to 3.
inline int GetQuarterTurns(QPD_Page* page) {
  constexpr int kFullTurn = 360;
  const int degrees = PDFObjectGetInteger(PDFPageGetInheritableAttribute(page, "Rotate")) % kFullTurn;
  return (degrees + kFullTurn) % kFullTurn / 90;
}

}  // namespace lumarch
