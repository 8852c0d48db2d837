// A block, a table or a picture on its way to the place where it is read.
#pragma once

#include <cstddef>

#include "platform/host/recognition/sentence_judge.h"
#include "platform/interface/geometry.h"

namespace host {

struct PagePart {
  enum Kind { kBlock, kContents, kTable, kFigure };

  Kind kind;
  /// Among the blocks, tables of contents, tables or figures of the page.
  size_t index;
  FloatRect box;
  /// Where it goes on in the next column; empty when it doesn't.
  FloatRect rest = {};
  /// Of its first line; 0 for pictures and tables.
  double baseline = 0;
  /// Of its letters; 0 for pictures and tables.
  double size = 0;
  /// Does it begin with a bullet or the like?
  bool isItem = false;
  /// What is heard first and last of it.
  HeardText first = {};
  HeardText last = {};
  /// Its box, and as far beside that as it is read before what stands below. Set by `FindReaches`.
  FloatRect reach = {};

  /// True for what is read first, whatever the columns are.
  bool IsAbove(const PagePart& lower) const;
};

/// Of two that stand side by side the one on the left is read first, otherwise the higher one.
bool IsReadFirst(const FloatRect& a, const FloatRect& b);

}  // namespace host
