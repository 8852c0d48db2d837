// A path as drawing needs it: moves, lines, curves and closings.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/base/matrix.h"

namespace host {

struct PathSegment {
  enum Kind { kMove, kLine, kCurve, kClose };
  struct Point {
    double x;
    double y;
  };

  Kind kind;
  /// The points of the segment: one for a move and a line, two control points and the end for a curve.
  Point points[3];
};

using Path = std::vector<PathSegment>;

/// Reads path operators; everything else between them is passed over.
Path ReadPath(std::string_view content);
/// A closed path along the sides of the box.
Path PathAround(const FloatRect& box);
/// The box around all points, also those that only bend a curve. A move from which nothing is drawn does not count. All
/// zero for an empty path.
FloatRect BoxOf(const Path& path, const Matrix& matrix);

}  // namespace host
