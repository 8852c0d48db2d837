// Finds what goes across a picture in nearly level lines.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/host/recognition/scans/shades.h"

namespace host {

/// Pixels side by side, from `from` to before `to`.
struct PixelRun {
  int from;
  int to;
};

/// The runs of pixels that make one line. A line that lies aslant goes on in the next row.
class LineTrace {
 public:
  void Add(const PixelRun& run, int row);
  void Add(const LineTrace& other);

  int From() const { return from_; }
  int To() const { return to_; }
  double Length() const { return to_ - from_; }
  double Width() const { return count_ / Length(); }
  double Slope() const;
  double HeightAt(double x) const { return (y_ + Slope() * (x * count_ - x_)) / count_; }

 private:
  int from_ = 0;
  int to_ = 0;
  double count_ = 0;
  // Sums over the places of all pixels.
  double x_ = 0;
  double y_ = 0;
  double xx_ = 0;
  double xy_ = 0;
};

class LineTracer {
 public:
  enum Kind { kDarkLine, kUpperEdge, kLowerEdge };

  /// Looks for dark lines, or for the edges of something dark. Places count that differ by `least` shades from those a
  /// little above or below. `point` is how many pixels a point on the page has.
  LineTracer(const Shades& shades, double point, Kind kind, int least);

  /// Returns the lines, the longest first.
  std::vector<LineTrace> Traces() const;

  /// How many rows above and below a pixel it is compared with.
  int Beside() const { return beside_; }

 private:
  struct Part {
    PixelRun run;
    size_t trace;
  };

  template <typename Contrast>
  void Trace(const Shades& shades, int least, Contrast contrast);
  size_t Root(size_t trace);
  size_t AddRun(const PixelRun& run, int y, const std::vector<Part>& above);

  double point_;
  int beside_;
  std::vector<LineTrace> traces_;
  /// For each trace the one that it turned out to be a part of, or the trace itself.
  std::vector<size_t> parents_;
};

}  // namespace host
