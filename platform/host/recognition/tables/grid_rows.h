// Rules that only part groups of rows: the text between them tells the rows.
#pragma once

#include "platform/host/recognition/tables/table_finder.h"

namespace host {

/// Rows without anything in them only keep others apart.
void DropEmptyRows(const PagePieces& page, FoundTable* table);
/// Where all columns have a blank line at the same height, a new row begins.
void SplitRowsAtBlankLines(const PagePieces& page, FoundTable* table);

}  // namespace host
