// Columns whose heads stand over no text of theirs. A spreadsheet has heads at the left and numbers at the right, so
// that one column makes two strips of text.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_columns.h"

namespace host {

/// Returns the columns, each as wide as its texts and the heading that belongs to it by their order. Returns nothing
/// when all headings stand over text, or when the columns are not headed one by one.
std::vector<TableColumn> FindHeadedColumns(const std::vector<ChunkLine>& lines, const std::vector<TableRule>& vertical);

}  // namespace host
