// Finds bullets that are no letters, but drawn in front of their lines.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class DrawnBullets {
 public:
  DrawnBullets(const PagePieces& page, bool isRightToLeft);

  /// Returns the bullet in front of the line; null when there is none.
  const FloatRect* Before(const LayoutLine& line) const { return Before(line.start, line.baseline, line.look.size); }
  /// Returns the bullet in front of a text that begins at `start`, along the way that it is read; null when there is
  /// none.
  const FloatRect* Before(double start, double baseline, double size) const;
  /// Whether the piece is the number of an item on a ball that is drawn behind it.
  bool IsOnOne(const TextPiece& piece) const;

 private:
  /// Takes note of a box that is small and round enough for a bullet.
  void Add(const FloatRect& box);
  /// Whether something else is drawn right beside the dot.
  bool IsPartOfPicture(const FloatRect& dot) const;

  const PagePieces& page_;
  const bool isRightToLeft_;
  std::vector<FloatRect> dots_;  // sorted from below
};

}  // namespace host
