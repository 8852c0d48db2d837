#include "platform/host/recognition/lines/room_beside.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

void FindRoomBeside(const std::vector<FloatRect>& objects, bool isRightToLeft, std::vector<LayoutLine>* lines) {
  constexpr double kHighest = 2;  // of the size: how far a baseline may lie below the line beside it
  std::vector<const LayoutLine*> byHeight;
  for (const LayoutLine& line : *lines) byHeight.push_back(&line);
  std::ranges::stable_sort(byHeight, {}, &LayoutLine::baseline);
  for (LayoutLine& line : *lines) {
    const double em = line.look.size;
    const double middle = line.baseline + em / 4;
    const auto look = [&](const FloatRect& box, double margin) {
      const double start = isRightToLeft ? -box.right : box.left;
      if (box.bottom - margin < middle && box.top > middle && start > line.end)
        line.beside = std::min(line.beside, start);
    };
    for (const FloatRect& object : objects) look(object, em);  // the white below a box is as good as it
    const auto first = std::ranges::lower_bound(byHeight, line.baseline - kHighest * em, {}, &LayoutLine::baseline);
    const auto end = std::ranges::upper_bound(byHeight, line.baseline + kHighest * em, {}, &LayoutLine::baseline);
    for (auto other = first; other != end; ++other) look((*other)->box, 0);
  }
  // There may be white beside some lines of a narrow column. The first one that goes further has left it.
  for (size_t i = 1; i < lines->size(); ++i) {
    const LayoutLine& above = (*lines)[i - 1];
    LayoutLine& line = (*lines)[i];
    const double em = line.look.size;
    if (AreStacked(above, line) && AreAlike(above.look, line.look) && above.baseline - line.baseline < kHighest * em &&
        std::abs(above.start - line.start) < em && line.end < above.beside)
      line.beside = std::min(line.beside, above.beside);
  }
}

}  // namespace host
