// The upright strips that lines of text leave free: between their chunks, and on both sides.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

class WhiteStrips {
 public:
  explicit WhiteStrips(const ChunkLine& line);

  /// Returns the strips that stay free when the line is added, without those that are too narrow to part columns.
  WhiteStrips With(const ChunkLine& line) const;
  /// Returns the number of strips, the two at the sides included.
  size_t Count() const { return strips_.size(); }
  /// Whether a strip lies between the two places.
  bool HasBetween(double left, double right) const;
  /// Whether text begins at the place, behind a strip.
  bool EndAt(double place) const;
  /// Returns the middles of the strips between text.
  std::vector<double> Middles() const;
  /// Returns the width of the widest strip between text; 0 without one.
  double Widest() const;

 private:
  WhiteStrips() = default;

  struct Strip {
    double from;
    double to;
    int lines;
    /// The lines that leave no more white here than between words. The strip parts cells only if enough other lines
    /// show it.
    int closeLines;
  };
  /// The strips from left to right.
  std::vector<Strip> strips_;
};

}  // namespace host
