#include "platform/host/recognition/text/hanging_lines.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/text/text_block.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kOnEdge = 0.3;  // of the size

bool IsOnEdge(const LayoutLine& line, double edge) { return std::abs(line.start - edge) < kOnEdge * line.look.size; }

/// Lines below each other that begin at one of two edges.
struct HangingRun {
  int first = 0;
  int end = 0;
  double outer = 0;
  double inner = 0;
};

HangingRun RunFrom(const std::vector<LayoutLine>& lines, int first) {
  constexpr double kFarthest = 2.5;  // of the size
  constexpr double kDeepest = 6;     // of the size
  HangingRun run = {first, first + 1, lines[first].start, lines[first].start};
  for (; run.end < std::ssize(lines); ++run.end) {
    const LayoutLine& last = lines[run.end - 1];
    const LayoutLine& next = lines[run.end];
    const double em = next.look.size;
    if (!AreStacked(last, next) || !AreAlike(last.look, next.look) || last.baseline - next.baseline > kFarthest * em ||
        last.look.isBold != next.look.isBold || next.look.isFixed || next.label.kind != LineLabel::kNone)
      break;
    // An entry may end anywhere, but no sentence goes on in the next one.
    if (IsOnEdge(last, run.outer) && IsOnEdge(next, run.outer) && IsMidSentence(last, next)) break;
    if (IsOnEdge(next, run.outer) || IsOnEdge(next, run.inner)) continue;
    const double step = next.start - run.outer;
    if (run.inner != run.outer || std::abs(step) < kIndent * em || std::abs(step) > kDeepest * em) break;
    (step > 0 ? run.inner : run.outer) = next.start;
  }
  return run;
}

/// Whether entries begin at the outer edge. Where paragraphs begin further in instead, the lines above their first ones
/// are last lines, and short.
bool IsHanging(const HangingRun& run, const std::vector<LayoutLine>& lines, const LineBreaking& breaking) {
  constexpr int kFewest = 3;
  constexpr int kMostly = 8;
  constexpr int kMostWhole = 4;  // lines that end in a full stop by chance
  int full = 0;                  // lines that go on further in
  int shorter = 0;
  int ends = 0;  // lines further in, before the next entry
  int others = 0;
  int whole = 0;  // entries of one line
  int open = 0;
  double edge = 0;
  for (int i = run.first; i < run.end; ++i) edge = std::max(edge, lines[i].end);
  for (int i = run.first; i + 1 < run.end; ++i) {
    const LayoutLine& next = lines[i + 1];
    const bool isOuter = IsOnEdge(lines[i], run.outer);
    const bool isNextOuter = IsOnEdge(next, run.outer);
    if (isOuter && isNextOuter) ++(lines[i].text.ends_with(u'.') && HasLetter(lines[i].text) ? whole : open);
    if (isOuter == isNextOuter) continue;
    if (isOuter)
      ++(breaking.IsFull(lines, i, next) ? full : shorter);
    else  // not by `IsFull`, for last lines that end in a year are equally long
      ++(lines[i].end + next.firstWord > edge ? others : ends);
  }
  // Where all entries of one line end in a full stop, a single entry that goes on further in is enough.
  if (whole > kMostWhole && open == 0 && full > 0 && shorter == 0) return true;
  return full >= kFewest && full > kMostly * shorter && ends > others;
}

}  // namespace

std::vector<Hanging> FindHanging(const std::vector<LayoutLine>& lines, const LineBreaking& breaking) {
  std::vector<Hanging> hanging(lines.size());
  for (int first = 0, end = 0; first < std::ssize(lines); first = end) {
    const HangingRun run = RunFrom(lines, first);
    end = run.end;
    if (run.inner == run.outer || !IsHanging(run, lines, breaking)) continue;
    for (int i = first; i < end; ++i) {
      // The last lines of a paragraph may stand right above the list.
      const bool isBehindEntry = i == first || !IsOnEdge(lines[i - 1], run.outer) ||
                                 lines[i - 1].text.ends_with(u'.') || !breaking.IsFull(lines, i - 1, lines[i]);
      if (!IsOnEdge(lines[i], run.outer))
        hanging[i] = Hanging::kGoesOn;
      else if (isBehindEntry)
        hanging[i] = Hanging::kBegins;
    }
  }
  return hanging;
}

}  // namespace host
