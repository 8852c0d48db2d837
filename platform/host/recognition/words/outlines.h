// What the paths of a page draw, as a reader sees it.
#pragma once

#include <cmath>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/content/path.h"

namespace host {

/// A filled box that is thinner than this looks like a line.
constexpr double kThin = 3;

struct Outline {
  std::vector<FloatPoint> points;
  FloatRect box;
  /// Whether it consists of horizontal and vertical lines alone.
  bool isStraight = true;
  bool isCurved = false;
};

std::vector<Outline> OutlinesOf(const Path& segments, const Matrix& matrix);

inline double LineLength(const FloatPoint& start, const FloatPoint& end) {
  return std::hypot(end.x - start.x, end.y - start.y);
}

/// Whether the line crosses the middle of the word.
bool RunsThrough(const FloatPoint& start, const FloatPoint& end, const FloatRect& word);

/// Returns the length of all lines in the outline that are neither level nor upright.
double SlantedLength(const std::vector<FloatPoint>& outline);

/// Returns the two ends of each straight line, one line behind the other. There are none for shapes, long polygons and
/// most curves.
std::vector<FloatPoint> CornersOf(const std::vector<Outline>& outlines, bool isFilled);

}  // namespace host
