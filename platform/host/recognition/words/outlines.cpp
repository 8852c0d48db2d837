/*
 * Turns the segments of a path into lists of points on the page, each with a box and two flags,
 * and works out from such points what a reader would take for lines. OutlinesOf has to come first:
 * it drops outlines of fewer than two points, and CornersOf hands the rest to helpers that read
 * the first and the last point unchecked. A curve is kept as its two ends, with one point more for
 * a high arch, so lengths and corners are measured along chords.
 */
#include "platform/host/recognition/words/outlines.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/base/coordinate.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Makes a plain box of one with round corners.
void StraightenCorners(Outline* outline) {
  // Round corners leave points near the corners alone, while an ellipse has some in the middle of
  // its sides. In a box of 100 by 20 the limit is 7: corners with a radius of 5 pass, and an
  // ellipse with a point 50 from the left does not.
  constexpr float kRound = 0.35;  // of the shorter side
  const FloatRect& box = outline->box;
  const float corner = kRound * std::min(box.right - box.left, box.top - box.bottom);
  const auto isAtCorner = [&](const FloatPoint& point) {
    return std::min(point.x - box.left, box.right - point.x) < corner &&
           std::min(point.y - box.bottom, box.top - point.y) < corner;
  };
  if (!std::all_of(outline->points.begin(), outline->points.end(), isAtCorner)) return;
  outline->isStraight = true;
  outline->points = {{box.left, box.bottom},
                     {box.right, box.bottom},
                     {box.right, box.top},
                     {box.left, box.top},
                     {box.left, box.bottom}};
}

void AddPoint(const FloatPoint& point, Outline* outline) {
  FloatRect& box = outline->box;
  // The first point has to set the box, or the default box would be joined with it.
  if (outline->points.empty()) box = {point.x, point.y, point.x, point.y};
  box = {std::min(box.left, point.x), std::min(box.bottom, point.y), std::max(box.right, point.x),
         std::max(box.top, point.y)};
  outline->points.push_back(point);
}

/// Adds the middle of the curve if it lies outside the box around its ends, for an arch is higher than these.
void AddTopOfArch(const FloatPoint& first, const FloatPoint& second, const FloatPoint& end, Outline* outline) {
  const FloatPoint& start = outline->points.back();
  // This is the Bézier curve at its half. From (0, 0) to (100, 0) with control points (0, 40) and
  // (100, 40) it gives (50, 30), which is 30 above the ends and so is added.
  const FloatPoint middle = {(start.x + 3 * (first.x + second.x) + end.x) / 8,
                             (start.y + 3 * (first.y + second.y) + end.y) / 8};
  const FloatRect ends = Ordered({start.x, start.y, end.x, end.y});
  if (Gap({middle.x, middle.y, middle.x, middle.y}, ends) > kThin) AddPoint(middle, outline);
}

/// Adds the lines of a stroke that has one bend at most, or the ends of a wide curve. Other strokes are brackets and
/// bridges.
void AddStroke(const Outline& outline, std::vector<FloatPoint>* corners) {
  constexpr size_t kOneBend = 3;
  constexpr float kWide = 20;
  const std::vector<FloatPoint>& points = outline.points;
  const FloatPoint& start = points.front();
  const FloatPoint& end = points.back();
  const FloatRect& box = outline.box;
  if (points.size() > kOneBend && !outline.isCurved) return;
  // With two points this is the end itself, so the way over it is no longer than the direct one.
  // Three points in a row also count as unbent and give a single line.
  const FloatPoint& bend = points[points.size() / 2];
  const bool isBent = LineLength(start, bend) + LineLength(bend, end) > LineLength(start, end) + kHair;
  if (isBent && !outline.isCurved)
    corners->insert(corners->end(), {start, bend, bend, end});
  else if (!outline.isCurved || std::min(box.right - box.left, box.top - box.bottom) > kWide)
    corners->insert(corners->end(), {start, end});
}

/// Adds the longest side of a thin shape: some programs fill the outline of a line.
void AddFilledLine(const Outline& outline, std::vector<FloatPoint>* corners) {
  constexpr size_t kFourSides = 5;
  const std::vector<FloatPoint>& points = outline.points;
  if (points.size() > kFourSides) return;
  size_t longest = 1;
  for (size_t i = 2; i < points.size(); ++i)
    if (LineLength(points[i - 1], points[i]) > LineLength(points[longest - 1], points[longest])) longest = i;
  const FloatPoint& start = points[longest - 1];
  const FloatPoint& end = points[longest];
  // In a filled box of 100 by 1 each corner is within 1 of an end of the long side, so that side
  // stands for the shape. At 100 by 20 two corners are 20 away, and nothing is added.
  const auto isAtEnd = [&](const FloatPoint& point) {
    return std::min(LineLength(point, start), LineLength(point, end)) < kThin;
  };
  if (std::ranges::all_of(points, isAtEnd)) corners->insert(corners->end(), {start, end});
}

}  // namespace

std::vector<Outline> OutlinesOf(const Path& segments, const Matrix& matrix) {
  constexpr float kStraight = 0.5;
  const auto placed = [&](const PathSegment::Point& point) {
    return FloatPoint{Coordinate(matrix.X(point.x, point.y)), Coordinate(matrix.Y(point.x, point.y))};
  };
  std::vector<Outline> outlines;
  for (const PathSegment& segment : segments) {
    if (segment.kind == PathSegment::kMove || outlines.empty()) outlines.emplace_back();
    Outline& outline = outlines.back();
    if (segment.kind == PathSegment::kClose) {
      if (!outline.points.empty()) outline.points.push_back(outline.points.front());
      continue;
    }
    const bool isCurve = segment.kind == PathSegment::kCurve;
    const FloatPoint point = placed(segment.points[isCurve ? 2 : 0]);
    outline.isCurved |= isCurve;
    if (!outline.points.empty()) {
      const FloatPoint last = outline.points.back();
      outline.isStraight &= !isCurve && std::min(std::abs(point.x - last.x), std::abs(point.y - last.y)) < kStraight;
      // This must run before the end is added, for it takes the last point of the outline as the
      // start of the curve.
      if (isCurve) AddTopOfArch(placed(segment.points[0]), placed(segment.points[1]), point, &outline);
    }
    AddPoint(point, &outline);
  }
  std::erase_if(outlines, [](const Outline& outline) { return outline.points.size() < 2; });
  for (Outline& outline : outlines)
    if (!outline.isStraight && outline.points.size() > 4) StraightenCorners(&outline);
  return outlines;
}

bool RunsThrough(const FloatPoint& start, const FloatPoint& end, const FloatRect& word) {
  const float y = (word.bottom + word.top) / 2;
  // Ends on one side of the middle, as those of a level line, give no crossing. Past this test the
  // two heights differ, so the division below is never by zero.
  if ((start.y > y) == (end.y > y)) return false;
  const float x = start.x + (end.x - start.x) * (y - start.y) / (end.y - start.y);
  return x > word.left && x < word.right;
}

double SlantedLength(const std::vector<FloatPoint>& outline) {
  double length = 0;
  for (size_t i = 1; i < outline.size(); ++i) {
    const double x = std::abs(outline[i].x - outline[i - 1].x);
    const double y = std::abs(outline[i].y - outline[i - 1].y);
    // A line of 100 across and 5 up still counts as level, one of 100 across and 20 up as slanted.
    if (std::min(x, y) > 0.1 * std::max(x, y)) length += std::hypot(x, y);
  }
  return length;
}

std::vector<FloatPoint> CornersOf(const std::vector<Outline>& outlines, bool isFilled) {
  constexpr size_t kMost = 4;
  std::vector<FloatPoint> corners;
  if (outlines.size() > kMost) return corners;
  for (const Outline& outline : outlines) (isFilled ? AddFilledLine : AddStroke)(outline, &corners);
  return corners;
}

}  // namespace host
