// Finds bullets that are no letters, but drawn in front of their lines, and the boxes of checklists.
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
  /// Returns the box to tick in front of the line; null when there is none.
  const FloatRect* BoxBefore(const LayoutLine& line) const;
  /// Whether the piece is the number of an item on a ball that is drawn behind it.
  bool IsOnOne(const TextPiece& piece) const;

 private:
  /// Finds the boxes that are drawn with a line, or filled between two, and are no fields.
  void FindBoxes();
  /// Whether other boxes stand above or below the box, and none within the line behind it, as those of several answers
  /// do.
  bool IsOfChecklist(const FloatRect& box, const LayoutLine& line) const;
  /// Returns the white between the box and a text that begins at `start`, along the way that it is read.
  double GapBehind(const FloatRect& box, double start) const {
    return start - (isRightToLeft_ ? -box.left : box.right);
  }
  /// Whether something else is drawn right beside the dot.
  bool IsPartOfPicture(const FloatRect& dot) const;

  const PagePieces& page_;
  const bool isRightToLeft_;
  // Both are sorted from below.
  std::vector<FloatRect> dots_;
  std::vector<FloatRect> boxes_;
};

}  // namespace host
