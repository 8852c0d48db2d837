// The upright strips that lines of text leave free: between their chunks, and on both sides.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

class WhiteStrips {
 public:
  explicit WhiteStrips(const ChunkLine& line);

  /// What stays free when the line is added, without strips that are too narrow to part columns.
  WhiteStrips With(const ChunkLine& line) const;
  /// The two at the sides count.
  size_t Count() const { return strips_.size(); }
  /// Is there one between the two places?
  bool HasBetween(double left, double right) const;
  /// Does text begin there behind a strip?
  bool EndAt(double place) const;
  /// Of the strips between text.
  std::vector<double> Middles() const;
  /// Of the strips between text; 0 without one.
  double Widest() const;

 private:
  WhiteStrips() = default;

  struct Strip {
    double from;
    double to;
    int lines;
    /// Those that leave no more white than between words. The others must show that it parts cells.
    int closeLines;
  };
  /// From left to right.
  std::vector<Strip> strips_;
};

}  // namespace host
