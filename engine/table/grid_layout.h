// The grid of a table, of which the structure says nothing: it follows from the content and the lines on the page.
#pragma once

#include "engine/table/table_model.h"

namespace lumarch {

/// Measures the table and gives its rows and cells their grid rectangles, unless that is done. Rows span the table's
/// width; one whose content has no area gets none. A cell that spans rows covers only its first.
void EnsureGridLayout(CTableEditor_Table& table, QPD_Page* page);

}  // namespace lumarch
