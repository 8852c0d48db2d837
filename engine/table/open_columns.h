// Where the cells of a table stand when each takes what it spans.
#pragma once

#include <vector>

#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

/// The columns and rows that a cell takes; the ends lie behind it.
struct CellSpan {
  int row = 0;
  int endRow = 1;
  int column = 0;
  int endColumn = 1;

  bool IsOneRow() const { return endRow == row + 1; }
  bool IsOneColumn() const { return endColumn == column + 1; }
};

/// Places the cells of a table row by row, each behind those that reach down from above.
class OpenColumns {
 public:
  /// In that row, not before the column.
  CellSpan Place(ITagTreeNode& cell, int row, int column);

 private:
  /// For each column the first row that no cell takes yet.
  std::vector<int> free_;
};

}  // namespace lumarch
