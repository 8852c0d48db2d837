/*
 * Goes through a picture row by row, keeps the long runs of pixels that contrast with the rows a
 * little above and below, and joins those that touch from row to row into traces. The constructor
 * does all of this; `Traces` only filters and sorts. A trace keeps its ends and sums over its
 * pixels, from which its slope and height follow without the pixels. Where two traces meet, one
 * takes in the other, and `parents_` leads from the old number to the one that holds both.
 */
#include "platform/host/recognition/scans/line_tracer.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

namespace host {

namespace {

// All of these are in points.

/// How far above and below a pixel those are that it is compared with.
constexpr double kBeside = 1.5;
/// How long the part of a line in one row of pixels must be, and how long the whole line.
constexpr double kShortestRun = 7;
constexpr double kShortest = 15;
/// How wide a line may be.
constexpr double kWidest = 3;

}  // namespace

void LineTrace::Add(const PixelRun& run, int row) {
  const double count = run.to - run.from;
  const double middle = (run.from + run.to - 1) / 2.0;
  // Must come before `count_` grows: the 0 that `from_` starts with is no place, and would win
  // every `min`.
  from_ = count_ == 0 ? run.from : std::min(from_, run.from);
  to_ = std::max(to_, run.to);
  count_ += count;
  x_ += count * middle;
  y_ += count * row;
  // The sum of the squares of all places in the run, without a loop: for 10 to before 14 it is 4 *
  // (11.5² + 15 / 12) = 534.
  xx_ += count * (middle * middle + (count * count - 1) / 12);
  xy_ += count * middle * row;
}

void LineTrace::Add(const LineTrace& other) {
  from_ = std::min(from_, other.from_);
  to_ = std::max(to_, other.to_);
  count_ += other.count_;
  x_ += other.x_;
  y_ += other.y_;
  xx_ += other.xx_;
  xy_ += other.xy_;
}

double LineTrace::Slope() const {
  const double spread = xx_ - x_ * x_ / count_;
  return spread > 0 ? (xy_ - x_ * y_ / count_) / spread : 0;
}

LineTracer::LineTracer(const Shades& shades, double point, Kind kind, int least)
    : point_(point), beside_(std::max(2, static_cast<int>(std::lround(kBeside * point)))) {
  // A dark line must be darker than both sides, so the smaller difference counts; an edge compares
  // only the two sides.
  if (kind == kDarkLine)
    Trace(shades, least, [](int above, int here, int below) { return std::min(above, below) - here; });
  else if (kind == kUpperEdge)
    Trace(shades, least, [](int above, int, int below) { return above - below; });
  else
    Trace(shades, least, [](int above, int, int below) { return below - above; });
}

std::vector<LineTrace> LineTracer::Traces() const {
  constexpr double kSteepest = 0.06;
  std::vector<LineTrace> traces;
  // Traces that were taken in keep their old sums and must be skipped. An edge shows in about `2 *
  // beside_` rows, so the widest width allows for these.
  for (size_t i = 0; i < traces_.size(); ++i)
    if (parents_[i] == i && traces_[i].Length() > kShortest * point_ &&
        traces_[i].Width() < kWidest * point_ + 2 * beside_ && std::abs(traces_[i].Slope()) < kSteepest)
      traces.push_back(traces_[i]);
  std::ranges::stable_sort(traces, std::greater(), &LineTrace::Length);
  return traces;
}

template <typename Contrast>
void LineTracer::Trace(const Shades& shades, int least, Contrast contrast) {
  const int gap = std::max(1, static_cast<int>(point_ / 2));
  const double shortest = kShortestRun * point_;
  std::vector<Part> above;
  std::vector<Part> row;
  for (int y = beside_; y + beside_ < shades.Height(); ++y) {
    const uint8_t* before = shades.Row(y - beside_);
    const uint8_t* pixels = shades.Row(y);
    const uint8_t* behind = shades.Row(y + beside_);
    row.clear();
    // Lies so far left that even a pixel at 0 starts a new run, and its negative length keeps
    // `end` from storing it.
    PixelRun run = {0, -gap - 1};
    const auto end = [&] {
      if (run.to - run.from >= shortest) row.push_back({run, AddRun(run, y, above)});
    };
    for (int x = 0; x < shades.Width(); ++x) {
      if (contrast(before[x], pixels[x], behind[x]) < least) continue;
      if (x - run.to > gap) {
        end();
        run.from = x;
      }
      run.to = x + 1;
    }
    end();
    std::swap(above, row);
  }
}

size_t LineTracer::Root(size_t trace) {
  while (parents_[trace] != trace) trace = parents_[trace] = parents_[parents_[trace]];
  return trace;
}

size_t LineTracer::AddRun(const PixelRun& run, int y, const std::vector<Part>& above) {
  const int near = std::max(1, static_cast<int>(point_));
  // Also the index that a new trace will get, so the new one becomes its own parent.
  const size_t none = traces_.size();
  size_t found = none;
  for (const auto& [other, trace] : above) {
    if (other.to + near < run.from || other.from > run.to + near) continue;
    const size_t root = Root(trace);
    if (found == none) {
      found = root;
    } else if (root != found) {
      traces_[found].Add(traces_[root]);
      parents_[root] = found;
    }
  }
  if (found == none) {
    traces_.emplace_back();
    parents_.push_back(none);
  }
  traces_[found].Add(run, y);
  return found;
}

}  // namespace host
