// The lines of a page that run from one end to another, with the tips of those that are arrows.
#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

/// What stands so close belongs together: a line, its tip and what it leads to.
constexpr float kTouchingLine = 3;
constexpr float kLongestTip = 20;

struct DrawnLine {
  struct End {
    FloatRect place = {};
    /// Of an arrow, the smallest drawing there.
    FloatRect tip = {};
  };

  const QPD_PageObject* object;
  std::array<End, 2> ends;
  /// Neither level nor upright.
  bool isSlanted = false;
  /// How many of the page's texts were painted before its tip, or before a slanted line. -1 for others.
  int textsBefore = -1;
  /// Of a sign that is no larger than a tip, such as ">": it is no arrow.
  bool isInSign = false;

  bool HasTip() const { return !IsEmpty(ends[0].tip) || !IsEmpty(ends[1].tip); }
  FloatRect Box() const {
    const auto& [start, end] = ends;
    return Ordered({start.place.left, start.place.bottom, end.place.left, end.place.bottom});
  }
};

/// The longer side.
inline float LengthOf(const FloatRect& box) { return std::max(box.right - box.left, box.top - box.bottom); }

struct DrawnLines {
  std::vector<DrawnLine> lines;
  /// Made of lines without an end.
  std::vector<FloatRect> frames;
};

DrawnLines FindLines(const PagePieces& page);

}  // namespace host
