// The cells of a table where they come to lie: from left to right in each row, past those that reach down from above.
#pragma once

#include <cstddef>
#include <vector>

namespace host {

class TableGrid {
 public:
  /// The next cell of the row. Spans below 1 count as 1.
  void AddCell(int columns, int rows);
  void EndRow();
  /// Between the head, the bodies and the foot of a table.
  void EndSection();

  /// True when the cells fill all rows up to the same width, and none lies on another or reaches out of its section.
  bool IsRegular() const { return isRegular_; }

 private:
  void SkipTaken();

  /// For each column how many rows its latest cell still takes, this one included.
  std::vector<int> taken_;
  size_t column_ = 0;
  bool isFirstRow_ = true;
  bool isRegular_ = true;
};

}  // namespace host
