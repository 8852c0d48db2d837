// What the paths of a page draw, as a reader sees it.
#pragma once

#include <cmath>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/content/path.h"

namespace host {

/// A filled box that is thinner looks like a line.
constexpr double kThin = 3;

struct Outline {
  std::vector<FloatPoint> points;
  FloatRect box;
  /// Made of horizontal and vertical lines.
  bool isStraight = true;
  bool isCurved = false;
};

std::vector<Outline> OutlinesOf(const Path& segments, const Matrix& matrix);

inline double LineLength(const FloatPoint& start, const FloatPoint& end) {
  return std::hypot(end.x - start.x, end.y - start.y);
}

/// Does the line cross the middle of the word?
bool RunsThrough(const FloatPoint& start, const FloatPoint& end, const FloatRect& word);

/// How far the outline runs neither across nor up.
double SlantedLength(const std::vector<FloatPoint>& outline);

/// Where each straight line begins and ends, one behind the other; nothing for curves, shapes and long polygons.
std::vector<FloatPoint> CornersOf(const std::vector<Outline>& outlines, bool isFilled);

}  // namespace host
