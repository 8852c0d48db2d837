// Makes the cells of a table fill it: spans end where the next cell or the section does, and short rows get empty
// cells where the page has none.
#pragma once

#include "platform/host/pdfua/merged_cells.h"

namespace host {

/// Inserts the empty corners of tables that a browser left out. Where each row lacks a cell, too, the table looks whole
/// without them.
void InsertCorners(QPD_Document& document);

void FillTable(QPD_StructTree& tree, const QPD_StructElement& table, ContentBoxes& boxes, MergedCells& merged);

}  // namespace host
