/*
 * Joins a large initial to the text that it begins. Nearby lines beside it get its start, so that
 * they count as flush with each other, and the uppermost of them takes over its piece, box and
 * text. Initials that were joined are left without pieces and erased only at the end, which keeps
 * the indexes valid during the loop.
 */
#include "platform/host/recognition/initials.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// A quotation mark may stand with it.
bool IsInitial(const LayoutLine& line) {
  return line.pieces.size() == 1 && line.text.size() <= 2 && HasLetter(line.text);
}

// For a line of 10 points the initial must be larger than 15, and the gap between -5 and 10
// points.
bool StandsBeside(const LayoutLine& line, const LayoutLine& initial) {
  constexpr double kLarger = 1.5;
  const double em = line.look.size;
  const double gap = line.start - initial.end;
  return kLarger * em < initial.look.size && gap > -0.5 * em && gap < em &&
         line.baseline > initial.baseline - 0.3 * em && line.baseline < initial.baseline + initial.look.size;
}

}  // namespace

void JoinInitials(std::vector<LayoutLine>* lines) {
  constexpr size_t kNear = 40;  // writers may paint one font after the other
  for (size_t i = 0; i < lines->size(); ++i) {
    const LayoutLine initial = (*lines)[i];
    if (!IsInitial(initial)) continue;
    LayoutLine* first = nullptr;
    // The index is unsigned, so i - kNear would wrap around near the start.
    for (size_t k = i < kNear ? 0 : i - kNear; k < std::min(i + kNear, lines->size()); ++k) {
      LayoutLine& line = (*lines)[k];
      if (!StandsBeside(line, initial)) continue;
      line.start = line.bodyStart = initial.start;
      if (!first || line.baseline > first->baseline) first = &line;
    }
    if (!first) continue;
    first->pieces.insert(first->pieces.begin(), initial.pieces.front());
    first->box = Union(first->box, initial.box);
    first->text.insert(0, initial.text);
    (*lines)[i].pieces.clear();
  }
  std::erase_if(*lines, [](const LayoutLine& line) { return line.pieces.empty(); });
}

}  // namespace host
