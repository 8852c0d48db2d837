#include "platform/host/recognition/reading_order.h"

#include <algorithm>
#include <cmath>

namespace host {

namespace {

using Lines = std::vector<LayoutLine>;

/// How many lines come too early: one that they stand below follows, or one beside them in another column divides them
/// from the line above.
bool IsOutOfOrder(const Lines& lines) {
  constexpr double kMany = 0.25;
  constexpr size_t kFew = 4;
  size_t wrong = 0;
  for (size_t i = 1; i < lines.size(); ++i) {
    const LayoutLine& last = lines[i - 1];
    const LayoutLine& next = lines[i];
    const double em = std::max(last.look.size, next.look.size);
    const bool isBeside = next.start > last.end || next.end < last.start;
    const double step = last.baseline - next.baseline;
    if (isBeside ? std::abs(step) < em : step < -0.3 * em) ++wrong;
  }
  return wrong > kFew && wrong > kMany * lines.size();
}

/// True for a line right below the other one, in its column.
bool FollowsBelow(const LayoutLine& line, const LayoutLine& next) {
  constexpr double kFarthest = 2;
  const double step = (line.baseline - next.baseline) / std::max(line.look.size, next.look.size);
  return step > 0.5 && step < kFarthest && next.start < line.end && next.end > line.start;
}

/// Writers paint a note in the margin behind the line that it stands beside, in the midst of a paragraph. It is read
/// before that: often it names what the paragraph is about.
void MoveNotes(Lines* lines) {
  constexpr double kNarrowestText = 15;  // of the size
  constexpr double kIndent = 0.5;
  constexpr double kOneLeading = 1.15;
  for (auto line = lines->begin(); line != lines->end(); ++line) {
    const double em = line->look.size;
    const auto isBeside = [&](const LayoutLine& other) {
      return (other.end + em / 2 < line->start || other.start > line->end + em) && 2 * other.Width() < line->Width();
    };
    const auto note = line + 1;
    if (line->Width() < kNarrowestText * em || line->look.isFixed || note == lines->end() || !isBeside(*note) ||
        std::abs(note->baseline - line->baseline) > 0.3 * em)
      continue;
    auto next = note + 1;
    while (next != lines->end() && isBeside(*next) && FollowsBelow(*(next - 1), *next)) ++next;
    // One line on the right may be the end of a row.
    const bool isRow = next - note == 1 && note->start > line->end;
    if (isRow || next == lines->end() || !FollowsBelow(*line, *next)) continue;
    const double leading = line->baseline - next->baseline;
    auto first = line;
    double below = next->start;
    while (first != lines->begin() && FollowsBelow(*(first - 1), *first) &&
           first->start - std::min(below, (first - 1)->start) < kIndent * em &&
           (first - 1)->baseline - first->baseline < kOneLeading * leading)
      below = (first--)->start;
    std::rotate(first, note, next);
    line = next - 1;
  }
}

class PageCutter {
 public:
  void Cut(Lines::iterator begin, Lines::iterator end, int depth = 0) {
    constexpr int kDeepest = 200;
    if (end - begin < 2) return;
    Lines::iterator middle = depth < kDeepest ? SplitAcross(begin, end) : end;
    if (middle == end && depth < kDeepest) middle = SplitDown(begin, end);
    if (middle == end) {
      std::stable_sort(begin, end, [](const LayoutLine& a, const LayoutLine& b) { return a.baseline > b.baseline; });
      return;
    }
    Cut(begin, middle, depth + 1);
    Cut(middle, end, depth + 1);
  }

 private:
  /// Columns: sorts the lines by their start and answers the first one behind the widest free strip.
  static Lines::iterator SplitAcross(Lines::iterator begin, Lines::iterator end) {
    std::stable_sort(begin, end, [](const LayoutLine& a, const LayoutLine& b) { return a.start < b.start; });
    Lines::iterator best = end;
    double widest = begin->look.size;
    double edge = begin->end;
    for (Lines::iterator line = begin + 1; line != end; ++line) {
      if (line->start - edge > widest) {
        widest = line->start - edge;
        best = line;
      }
      edge = std::max(edge, line->end);
    }
    return best;
  }

  /// Rows: sorts the lines from above and answers the first one below the widest gap.
  static Lines::iterator SplitDown(Lines::iterator begin, Lines::iterator end) {
    std::stable_sort(begin, end, [](const LayoutLine& a, const LayoutLine& b) { return a.box.top > b.box.top; });
    Lines::iterator best = end;
    double widest = 0;
    double edge = begin->box.bottom;
    for (Lines::iterator line = begin + 1; line != end; ++line) {
      if (edge - line->box.top > widest) {
        widest = edge - line->box.top;
        best = line;
      }
      edge = std::min<double>(edge, line->box.bottom);
    }
    return best;
  }
};

}  // namespace

void PutInReadingOrder(Lines* lines) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  if (lines->size() < 3 || lines->size() > kMost) return;
  MoveNotes(lines);
  if (IsOutOfOrder(*lines)) PageCutter().Cut(lines->begin(), lines->end());
}

}  // namespace host
