// Tells by where lines break whether a paragraph ends: a line that had room for the next word was ended on purpose.
//
// Most programs fill each line as far as it goes. Some spread ragged text more evenly, and then a short line says less;
// which kind a document is, its own text tells.
#pragma once

#include <map>
#include <span>
#include <utility>
#include <vector>

#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

class TextMeasures;

class LineBreaking {
 public:
  /// Counts the lines of a page, in reading order.
  void Add(const std::vector<LayoutLine>& lines, const TextMeasures& measures);

  /// Whether sentences of that size run over lines that are so far apart, such as double-spaced ones.
  bool IsLineSpacing(double distance, double size) const;
  /// True when a sentence in that size runs over several lines.
  bool HasSentenceIn(double size) const;
  /// True when the line `index` had no room for the first word of the next one.
  bool IsFull(std::span<const LayoutLine> lines, int index, const LayoutLine& next) const;
  /// Whether something made the line after `index` begin anew, which is `next`.
  bool EndsEarly(std::span<const LayoutLine> lines, int index, const LayoutLine& next) const;
  /// Whether something made the text behind `index` begin anew, when that line ends its column or page. There no gap
  /// and no indent can tell.
  bool EndsColumnEarly(std::span<const LayoutLine> lines, int index, const LayoutLine& next) const;

 private:
  bool IsFilled() const { return early_ < 3 || early_ <= 0.03 * sentences_; }
  bool IsJustified() const { return exact_ > 0.4 * pairs_; }

  struct Spacing {
    int pairs = 0;
    /// Pairs that a sentence runs across because its next word had no room above.
    int sentences = 0;
  };
  /// How often lines of a size stand at a distance below each other. Both are in half points.
  std::map<std::pair<int, int>, Spacing> spacings_;

  /// Lines that a sentence runs across, and those of them that had room for the next word.
  int sentences_ = 0;
  int early_ = 0;
  /// Lines below each other, and those of them that end in the same place.
  int pairs_ = 0;
  int exact_ = 0;
};

}  // namespace host
