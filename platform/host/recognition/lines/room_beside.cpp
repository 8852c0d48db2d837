#include "platform/host/recognition/lines/room_beside.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

namespace {

constexpr double kHighest = 2;  // of the size: how far a baseline may lie below the line above or beside it

/// Whether the line stands below the other one in its column and looks like it. `distance` and `indent` tell how far
/// away it may be, in sizes of its letters.
bool IsBelow(const LayoutLine& above, const LayoutLine& line, double distance, double indent) {
  return AreStacked(above, line) && AreAlike(above.look, line.look) &&
         above.baseline - line.baseline < distance * line.look.size &&
         std::abs(above.start - line.start) < indent * line.look.size;
}

/// Whether the line is the next one of a text, in its column.
bool IsNext(const LayoutLine& above, const LayoutLine& line) { return IsBelow(above, line, kHighest, 1); }

/// Whether the line is the next one of a text, or the first line of the next paragraph.
bool GoesOnBelow(const LayoutLine& above, const LayoutLine& line) { return IsBelow(above, line, 3, 2); }

/// Returns the places of the lines by their baselines, each with the white between the line and the one above.
std::multimap<double, FloatRect> PlacesOf(const std::vector<LayoutLine>& lines) {
  std::multimap<double, FloatRect> places;
  for (size_t i = 0; i < lines.size(); ++i) {
    FloatRect place = lines[i].box;
    if (i > 0 && IsNext(lines[i - 1], lines[i])) place.top = std::max(place.top, lines[i - 1].box.bottom);
    places.emplace(lines[i].baseline, place);
  }
  return places;
}

}  // namespace

void FindRoomBeside(const std::vector<FloatRect>& objects, bool isRightToLeft, std::vector<LayoutLine>* lines) {
  const std::multimap<double, FloatRect> places = PlacesOf(*lines);
  for (LayoutLine& line : *lines) {
    const double em = line.look.size;
    const double middle = line.baseline + em / 4;
    const auto look = [&](const FloatRect& box, double margin) {
      const double start = isRightToLeft ? -box.right : box.left;
      if (box.bottom - margin < middle && box.top > middle && start > line.end)
        line.beside = std::min(line.beside, start);
    };
    for (const FloatRect& object : objects) look(object, em);  // the white below a box counts as the box
    const auto end = places.upper_bound(line.baseline + kHighest * em);
    for (auto other = places.lower_bound(line.baseline - kHighest * em); other != end; ++other) look(other->second, 0);
  }
  // The words in a box have white above them. The line beside that white has no more room than the next one.
  for (size_t i = 1; i < lines->size(); ++i) {
    LayoutLine& above = (*lines)[i - 1];
    const LayoutLine& line = (*lines)[i];
    if (IsNext(above, line) && above.end < line.beside) above.beside = std::min(above.beside, line.beside);
  }
  // There may be white beside some lines of a narrow column. The first one that goes further has left it.
  for (size_t i = 1; i < lines->size(); ++i) {
    const LayoutLine& above = (*lines)[i - 1];
    LayoutLine& line = (*lines)[i];
    if (GoesOnBelow(above, line) && line.end < above.beside) line.beside = std::min(line.beside, above.beside);
  }
}

}  // namespace host
