// The lines of a page that run from one end to another, with the tips of those that are arrows.
#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

/// A line, its tip and what it leads to lie no further apart than this.
constexpr float kTouchingLine = 3;
constexpr float kLongestTip = 20;

struct DrawnLine {
  struct End {
    FloatRect place = {};
    /// The smallest drawing at this end that may be an arrow's tip; empty without one.
    FloatRect tip = {};
  };

  const QPD_PageObject* object;
  std::array<End, 2> ends;
  /// Whether the line is neither level nor upright.
  bool isSlanted = false;
  /// How many of the page's texts were painted before the tip, or before a slanted line. -1 for other lines.
  int textsBefore = -1;
  /// Whether the line belongs to a sign that is no larger than a tip, such as ">". It is no arrow then.
  bool isInSign = false;

  bool HasTip() const { return !IsEmpty(ends[0].tip) || !IsEmpty(ends[1].tip); }
  FloatRect Box() const {
    const auto& [start, end] = ends;
    return Ordered({start.place.left, start.place.bottom, end.place.left, end.place.bottom});
  }
};

/// Returns the longer side of the box.
inline float LengthOf(const FloatRect& box) { return std::max(box.right - box.left, box.top - box.bottom); }

struct DrawnLines {
  std::vector<DrawnLine> lines;
  /// The boxes of paths that are closed, such as rectangles.
  std::vector<FloatRect> frames;
};

DrawnLines FindLines(const PagePieces& page);

}  // namespace host
