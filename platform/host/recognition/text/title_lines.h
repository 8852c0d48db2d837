// Tells which lines are one title, and where the text below it begins.
#pragma once

#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

class LineGaps;

class TitleLines {
 public:
  TitleLines(const std::vector<LayoutLine>& lines, const TextMeasures& measures, const LineGaps& gaps)
      : lines_(lines), measures_(measures), gaps_(gaps) {}

  /// Whether the line is clearly larger than running text.
  bool IsLarge(const LayoutLine& line) const;
  /// Whether the line goes on with the title above it.
  bool GoesOn(int index) const;
  /// Whether the line goes on with a numbered title in the size and weight of running text, such as "II. RELATED WORK".
  /// `block` ends above the line.
  bool GoesOnInNumbered(const TextBlock& block, int index) const;
  /// Whether the line goes on with a title of three lines or more that is set against the outer edge, such as beside
  /// the text of a CV.
  bool GoesOnAtOuterEdge(const TextBlock& block, int index) const;
  /// Whether the line is running text below a single line of another typeface.
  bool IsBelow(const TextBlock& block, int index) const;

 private:
  bool IsSetOff(const LayoutLine& line) const;

  const std::vector<LayoutLine>& lines_;
  const TextMeasures& measures_;
  const LineGaps& gaps_;
};

}  // namespace host
