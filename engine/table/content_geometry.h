// Where the content of a table lies, and what its cells say.
#pragma once

#include "engine/table/table_model.h"

namespace lumarch {

/// Gives cells, rows and table their content rectangles, the cells their texts, and the table the direction of its
/// text. Blanks that are painted by themselves add text, but no area. Does nothing for a table that is measured.
void ComputeContentGeometry(CTableEditor_Table& table, QPD_Page* page);

}  // namespace lumarch
