/*
 * Turns path operators into segments of moves, lines, curves and closings, and measures the box
 * around them. ReadPath takes the operators from the lexer and hands each with its numbers to a
 * PathReader, which tracks the current point and the start of the subpath. Shorthand curves and
 * rectangles are spelled out there, so that users of a Path meet four kinds of segment only.
 */
#include "platform/host/content/path.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "platform/host/base/coordinate.h"
#include "platform/host/content/content_lexer.h"

namespace host {
namespace {

class PathReader {
 public:
  // Expects six numbers, the unused ones zero. Until a move or a rectangle has set a current
  // point, other operators are dropped, as they have nowhere to start from.
  void Add(Operator code, const double* n) {
    const PathSegment::Point first{n[0], n[1]};
    const PathSegment::Point second{n[2], n[3]};
    const PathSegment::Point third{n[4], n[5]};
    if (code == Operator::kMoveTo) return Move(first);
    if (code == Operator::kRectangle) return Rectangle(first, second);
    if (!hasPoint_) return;
    switch (code) {
      case Operator::kLineTo:
        return Append({PathSegment::kLine, {first}}, first);
      case Operator::kCurveTo:
        return Append({PathSegment::kCurve, {first, second, third}}, third);
      case Operator::kCurveToV:
        // Here the current point serves as the first control point; in the case below the end
        // point serves as the second.
        return Append({PathSegment::kCurve, {point_, first, second}}, second);
      case Operator::kCurveToY:
        return Append({PathSegment::kCurve, {first, second, second}}, second);
      default:
        // What remains is a closing, which takes the current point back to where the subpath
        // began.
        return Append({PathSegment::kClose, {}}, start_);
    }
  }

  Path Take() { return std::move(path_); }

 private:
  void Append(const PathSegment& segment, PathSegment::Point end) {
    path_.push_back(segment);
    point_ = end;
  }

  void Move(PathSegment::Point to) {
    Append({PathSegment::kMove, {to}}, to);
    start_ = to;
    hasPoint_ = true;
  }

  // Corner 10 20 with size 30 40 gives a move to 10 20, lines to 40 20, 40 60 and 10 60, and a
  // closing. The corner is passed as the end throughout, since only the point left after the
  // closing is read later.
  void Rectangle(PathSegment::Point corner, PathSegment::Point size) {
    const double right = corner.x + size.x;
    const double top = corner.y + size.y;
    Move(corner);
    Append({PathSegment::kLine, {{right, corner.y}}}, corner);
    Append({PathSegment::kLine, {{right, top}}}, corner);
    Append({PathSegment::kLine, {{corner.x, top}}}, corner);
    Append({PathSegment::kClose, {}}, corner);
  }

  Path path_;
  bool hasPoint_ = false;
  PathSegment::Point point_{};
  PathSegment::Point start_{};
};

}  // namespace

Path ReadPath(std::string_view content) {
  PathReader path;
  ContentLexer lexer(content);
  while (lexer.NextOperator()) {
    if (!IsPathConstruction(lexer.Code())) continue;
    double numbers[6] = {};
    // An operator whose numbers cannot be read is left out, and the path goes on with the next.
    if (lexer.ReadNumbers(numbers, PathOperands(lexer.Code()))) path.Add(lexer.Code(), numbers);
  }
  return path.Take();
}

Path PathAround(const FloatRect& box) {
  return {{PathSegment::kMove, {{box.left, box.bottom}}},
          {PathSegment::kLine, {{box.right, box.bottom}}},
          {PathSegment::kLine, {{box.right, box.top}}},
          {PathSegment::kLine, {{box.left, box.top}}},
          {PathSegment::kClose, {}}};
}

FloatRect BoxOf(const Path& path, const Matrix& matrix) {
  // The box starts inside out, so the first point sets all four sides. If no point counts, left
  // stays greater than right and the result is all zero.
  double left = std::numeric_limits<double>::max();
  double bottom = left;
  double right = -left;
  double top = -left;
  for (size_t at = 0; at < path.size(); ++at) {
    const PathSegment& segment = path[at];
    // A move that is followed by another one is left out, since some writers begin each path at the corner of the page.
    if (segment.kind == PathSegment::kMove && (at + 1 == path.size() || path[at + 1].kind == PathSegment::kMove))
      continue;
    // Control points count as well: a curve never leaves the hull of its four points, so the box
    // may be too large but never too small.
    const int points = segment.kind == PathSegment::kClose ? 0 : segment.kind == PathSegment::kCurve ? 3 : 1;
    for (int i = 0; i < points; ++i) {
      // Each point is transformed before it is compared, which keeps the box of a turned path
      // tighter than turning a finished box would.
      const double x = matrix.X(segment.points[i].x, segment.points[i].y);
      const double y = matrix.Y(segment.points[i].x, segment.points[i].y);
      left = std::min(left, x);
      right = std::max(right, x);
      bottom = std::min(bottom, y);
      top = std::max(top, y);
    }
  }
  if (left > right) return {};
  return {Coordinate(left), Coordinate(bottom), Coordinate(right), Coordinate(top)};
}

}  // namespace host
