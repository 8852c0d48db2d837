// Where the cells of a tagged table come to lie: from left to right in each row, past those that reach down from above.
// Groups without a meaning of their own ("NonStruct") count for nothing.
#pragma once

#include <vector>

#include "platform/host/structure/struct_node.h"

namespace host {

struct TableCell {
  QPD_StructElement* element;
  bool isHeader;
  size_t row;
  size_t column;
  /// The span as far as there is room: up to the next cell, and to the end of the section.
  size_t rows;
  size_t columns;
};

class TableLayout {
 public:
  explicit TableLayout(const QPD_StructElement& table);

  /// The "TR" elements of all sections.
  const std::vector<QPD_StructElement*>& Rows() const { return rows_; }
  /// The cells, row by row.
  const std::vector<TableCell>& Cells() const { return cells_; }
  /// The number of columns in the widest row.
  size_t Width() const { return free_.size(); }
  /// True when the cells fill all rows up to the same width, and each has room for its spans.
  bool IsRegular() const;

 private:
  void AddRows(const std::vector<QPD_StructElement*>& section);
  void AddCell(QPD_StructElement* element, bool isHeader, size_t row, size_t end);

  std::vector<QPD_StructElement*> rows_;
  std::vector<TableCell> cells_;
  bool hasRoom_ = true;
  /// The first row of each column that no cell takes yet.
  std::vector<size_t> free_;
};

}  // namespace host
