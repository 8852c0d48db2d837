// Where the running text of a page stands in columns. What stands in two of them beside each other is no table.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

class PageColumns {
 public:
  /// The lines of the page must outlive this.
  explicit PageColumns(const std::vector<ChunkLine>& lines);

  /// Whether the area is made of texts from several columns. A table across the page is not.
  bool AreMixedIn(const TableArea& area) const;
  /// Returns the lines within the box, column by column, with prose marked.
  std::vector<std::vector<ChunkLine>> Divide(const FloatRect& box, const TableRules& rules) const;

 private:
  struct Gutter {
    double left;
    double right;
    /// The width of the text on each side.
    double width;
  };

  bool HasColumnsBeside(const Gutter& gutter, const FloatRect& box) const;

  const std::vector<ChunkLine>& lines_;
  /// The gutters from left to right.
  std::vector<Gutter> gutters_;
};

}  // namespace host
