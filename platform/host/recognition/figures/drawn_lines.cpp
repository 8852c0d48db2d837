/*
 * Turns the rules and drawings of a page into lines with two ends and into closed frames, then
 * gives the ends their tips. FindLines cuts the rules into paths by their object for AddPath, and
 * AddDrawings adds the strokes of drawings, with a row of dashes as one line. AddTips has to come
 * last: it searches the lines gathered so far and keeps pointers into their vector, which must not
 * grow meanwhile.
 */
#include "platform/host/recognition/figures/drawn_lines.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "platform/host/recognition/words/outlines.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

DrawnLine::End At(float x, float y) { return {{x, y, x, y}}; }

/// Adds the path as a line if it has two ends, however it bends, or as a frame if it has none.
void AddPath(std::span<const Rule> path, DrawnLines* out) {
  constexpr size_t kMostParts = 7;
  if (path.size() > kMostParts) return;
  std::vector<DrawnLine::End> ends;
  FloatRect box;
  for (const Rule& rule : path) {
    const FloatRect part = rule.Box();
    box = Union(box, part);
    // An end is free if no other rule of the path touches it. Two rules that form an L leave 2
    // free ends and make a line, the four sides of a rectangle leave none and make a frame, and a
    // T leaves 3 and is dropped.
    for (const DrawnLine::End& end : {At(part.left, part.bottom), At(part.right, part.top)})
      if (std::ranges::none_of(
              path, [&](const Rule& other) { return &other != &rule && Gap(end.place, other.Box()) < kHair; }))
        ends.push_back(end);
  }
  if (ends.size() == 2) out->lines.push_back({path.front().object, {ends[0], ends[1]}});
  if (ends.empty() && HasArea(box)) out->frames.push_back(box);
}

/// Whether the second line is as long as the first and goes on in the same direction.
bool AreDashes(const Drawing& dash, const Drawing& next) {
  constexpr double kFarthest = 5;  // of the length
  if (dash.corners.size() != 2 || next.corners.size() != 2) return false;
  const FloatPoint& start = dash.corners[0];
  const FloatPoint& end = dash.corners[1];
  const FloatPoint& nextStart = next.corners[0];
  const double length = LineLength(start, end);
  const double step = LineLength(start, nextStart);
  const auto scale = static_cast<float>(step / length);
  // This is the point that the dash would reach if it were drawn on as far as the next start. For
  // a dash from (0, 0) to (4, 0) and a next start at (6, 0), the step is 6 and the scale 1.5,
  // which gives (6, 0).
  const FloatPoint ahead = {start.x + scale * (end.x - start.x), start.y + scale * (end.y - start.y)};
  const FloatPoint nextEnd = {nextStart.x + end.x - start.x, nextStart.y + end.y - start.y};
  // A step above the length leaves a gap between the dashes. A dash of length 0 never passes,
  // since its step would have to be below 0.
  return step > length && step < kFarthest * length && LineLength(ahead, nextStart) < kHair &&
         LineLength(nextEnd, next.corners[1]) < kHair;
}

void AddDrawings(std::span<const Drawing> drawings, DrawnLines* out) {
  for (size_t first = 0, end; first < drawings.size(); first = end) {
    for (end = first + 1; end < drawings.size() && AreDashes(drawings[end - 1], drawings[end]);) ++end;
    const Drawing& drawing = drawings[first];
    std::vector<FloatPoint> corners = drawing.corners;
    if (end > first + 1) corners[1] = drawings[end - 1].corners[1];
    double length = 0;
    for (size_t i = 0; i < drawing.corners.size(); i += 2)
      length += LineLength(drawing.corners[i], drawing.corners[i + 1]);
    const bool isSlanted = drawing.slanted > length - kHair;
    const bool isInSign = drawing.corners.size() > 2 && LengthOf(drawing.box) < kLongestTip;
    for (size_t i = 0; i < corners.size(); i += 2)
      out->lines.push_back({drawing.object,
                            {At(corners[i].x, corners[i].y), At(corners[i + 1].x, corners[i + 1].y)},
                            isSlanted,
                            drawing.textsBefore,
                            isInSign});
  }
}

/// Returns the end of a run of drawings that lie in the first one and grow smaller step by step, such as the shades in
/// the corner of a shadow.
size_t EndOfShades(std::span<const Drawing> drawings, size_t first) {
  const FloatRect& outermost = drawings[first].box;
  size_t end = first + 1;
  for (; end < drawings.size(); ++end) {
    const FloatRect& box = drawings[end].box;
    if (Overhang(box, outermost) > 0 || Area(box) >= Area(outermost) || Overhang(drawings[end - 1].box, box) > kHair)
      break;
  }
  constexpr size_t kFewest = 3;
  // Shorter runs are taken apart again, so that AddTips still tries each of their drawings as a
  // tip.
  return end < first + kFewest ? first + 1 : end;
}

bool IsTip(const Drawing& drawing) {
  const float length = LengthOf(drawing.box);
  return !drawing.isImage && length < kLongestTip && drawing.slanted > length;
}

/// Whether the line ends at the middle of the tip, and its other end lies away from it.
bool IsAtEnd(const FloatRect& tip, const DrawnLine& line, size_t which) {
  const FloatRect& end = line.ends[which].place;
  const float aside =
      std::min(std::abs(end.left - (tip.left + tip.right) / 2), std::abs(end.bottom - (tip.bottom + tip.top) / 2));
  // The other end must lie away, or the strokes of the tip itself would pass as lines that lead to
  // it. A level or upright line has to meet the middle of the tip, while a slanted one may come in
  // anywhere.
  return Gap(end, tip) < kTouchingLine && Gap(line.ends[1 - which].place, tip) > kTouchingLine &&
         (line.isSlanted || aside < 2 * kHair);
}

void AddTips(std::span<const Drawing> drawings, std::vector<DrawnLine>* lines) {
  std::vector<std::pair<DrawnLine*, size_t>> ends;
  for (DrawnLine& line : *lines)
    for (const size_t which : {0, 1})
      if (!line.isInSign) ends.emplace_back(&line, which);
  const auto placeOf = [](const auto& end) { return end.first->ends[end.second].place.left; };
  // The order by left sides lets the search below start at the first end near a tip. It holds
  // throughout, as the loop changes only tips and textsBefore.
  std::ranges::sort(ends, {}, placeOf);
  for (size_t i = 0, next; i < drawings.size(); i = next) {
    next = EndOfShades(drawings, i);
    const Drawing& drawing = drawings[i];
    const FloatRect& tip = drawing.box;
    if (next > i + 1 || !IsTip(drawing)) continue;
    for (auto end = std::ranges::lower_bound(ends, tip.left - kTouchingLine, {}, placeOf);
         end != ends.end() && placeOf(*end) < tip.right + kTouchingLine; ++end) {
      auto& [line, which] = *end;
      FloatRect& known = line->ends[which].tip;
      // A smaller tip found earlier stays; one of equal area gives way to the later one.
      if (!IsAtEnd(tip, *line, which) || (!IsEmpty(known) && Area(known) < Area(tip))) continue;
      known = tip;
      line->textsBefore = drawing.textsBefore;
    }
  }
}

}  // namespace

DrawnLines FindLines(const PagePieces& page) {
  DrawnLines found;
  const std::span<const Rule> rules = page.rules;
  for (size_t first = 0, end; first < rules.size(); first = end) {
    for (end = first + 1; end < rules.size() && rules[end].object == rules[first].object;) ++end;
    AddPath(rules.subspan(first, end - first), &found);
  }
  AddDrawings(page.drawings, &found);
  AddTips(page.drawings, &found.lines);
  return found;
}

}  // namespace host
