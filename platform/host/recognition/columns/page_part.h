// A block, a table or a picture on its way to the place where it is read.
#pragma once

#include <cstddef>

#include "platform/host/recognition/sentence_judge.h"
#include "platform/interface/geometry.h"

namespace host {

struct PagePart {
  enum Kind { kBlock, kContents, kTable, kFigure };

  Kind kind;
  /// Its index among the blocks, tables of contents, tables or figures of the page.
  size_t index;
  FloatRect box;
  /// The box of its rest in the next column; empty if it has none.
  FloatRect rest = {};
  /// The baseline of its first line; 0 for pictures and tables.
  double baseline = 0;
  /// The size of its letters; 0 for pictures and tables.
  double size = 0;
  /// Whether it begins with a bullet or the like.
  bool isItem = false;
  /// The first and the last text that is heard of it.
  HeardText first = {};
  HeardText last = {};
  /// Its box, widened to the sides: whatever stands below that is read after it. Set by `FindReaches`.
  FloatRect reach = {};

  /// Whether it is read before the lower part, whatever the columns are.
  bool IsAbove(const PagePart& lower) const;
};

/// Whether the first box is read first. Of two side by side that is the one on the left, otherwise the higher one.
bool IsReadFirst(const FloatRect& a, const FloatRect& b);

}  // namespace host
