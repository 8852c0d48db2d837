// The grid that is drawn over the table while it is edited.
#pragma once

#include "engine/table/table_model.h"

namespace lumarch {

/// Hands the cells to the provider by what they are: outlines first, then films, labels, and the selection on top. A
/// data cell that names no headers lacks one unless a header to its left or above it has it in its scope. That header
/// may stand on another page: `parts` are those of the same table on all pages.
void DrawTableModel(QPD_Document* document, const CTableEditor_Table& table, const TableParts& parts);

}  // namespace lumarch
