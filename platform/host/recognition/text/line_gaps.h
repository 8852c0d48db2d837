// Tells how far the lines of a page stand below each other, and which distance parts texts.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class LineBreaking;
class TextMeasures;

class LineGaps {
 public:
  LineGaps(const std::vector<LayoutLine>& lines, const TextMeasures& measures, const LineBreaking& breaking)
      : lines_(lines), measures_(measures), breaking_(breaking) {}

  /// Returns how far the line stands below the one above when both are lines of one text; 0 otherwise.
  double DistanceOf(int index) const;
  /// True when the line stands too far below the one above to go on with it.
  bool IsApart(int index) const;
  /// Whether a sentence may go on from the line above, which had no room for the next word.
  bool MayRunOn(int index) const;

 private:
  /// Returns how far the line may stand below the one above where both are one text.
  double WidestInText(int index) const;
  double RoomOfRaised(int index) const;

  const std::vector<LayoutLine>& lines_;
  const TextMeasures& measures_;
  const LineBreaking& breaking_;
};

}  // namespace host
