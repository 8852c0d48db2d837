// Bullets that are no letters, but drawn in front of their lines.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class DrawnBullets {
 public:
  DrawnBullets(const PagePieces& page, bool isRightToLeft);

  /// The one in front of the line; null when there is none.
  const FloatRect* Before(const LayoutLine& line) const { return Before(line.start, line.baseline, line.look.size); }
  /// The same for what begins there along the way that it is read.
  const FloatRect* Before(double start, double baseline, double size) const;
  /// True for the number of an item that is drawn on a ball.
  bool IsOnOne(const TextPiece& piece) const;

 private:
  /// Takes note of what is small and round enough.
  void Add(const FloatRect& box);
  /// True when something else is drawn right beside it.
  bool IsPartOfPicture(const FloatRect& dot) const;

  const PagePieces& page_;
  const bool isRightToLeft_;
  std::vector<FloatRect> dots_;  // from below
};

}  // namespace host
