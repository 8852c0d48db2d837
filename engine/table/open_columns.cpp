#include "engine/table/open_columns.h"

#include <algorithm>

#include "engine/table/cell_element.h"

namespace lumarch {

namespace {

/// No real cell spans more; a damaged one must not take all memory.
constexpr int kGreatestSpan = 1000;

int ReadSoundSpan(ITagTreeNode& cell, const char* key) { return std::clamp(ReadSpan(cell, key), 1, kGreatestSpan); }

}  // namespace

CellSpan OpenColumns::Place(ITagTreeNode& cell, int row, int column) {
  const auto isTaken = [&](int place) { return place < std::ssize(free_) && free_[place] > row; };
  while (isTaken(column)) ++column;
  const CellSpan span = {row, row + ReadSoundSpan(cell, kRowSpan), column, column + ReadSoundSpan(cell, kColumnSpan)};
  if (span.endColumn > std::ssize(free_)) free_.resize(span.endColumn);
  std::fill(free_.begin() + span.column, free_.begin() + span.endColumn, span.endRow);
  return span;
}

}  // namespace lumarch
