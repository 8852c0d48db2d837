// The rows and cells of tables, which keep their place also when nothing is in them: what stands behind an empty cell
// or below an empty row belongs to the heading of its own column.
#pragma once

#include <cstdint>

#include "platform/interface/types.h"

namespace lumarch {

// Types are those after the role map. False for null and for references.
bool IsTableRow(QPD_StructNode* node);
bool IsTableCell(QPD_StructNode* node);

/// Follows the kids of a table, or of a part of one, from the first on.
class RowSpans {
 public:
  /// Goes on to the next kid. True for a row that a cell above it reaches into.
  bool Enter(QPD_StructNode* kid);

 private:
  int64_t row_ = 0;
  /// The first row that no cell reaches into so far.
  int64_t end_ = 0;
};

/// Whether a cell above reaches into the row. To ask for all rows of a table, use `RowSpans`.
bool IsSpannedFromAbove(QPD_StructNode* row);

}  // namespace lumarch
