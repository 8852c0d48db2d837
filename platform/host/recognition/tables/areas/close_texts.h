// Texts of neighbouring columns that stand as close as words, such as the headings "Lot Description".
#pragma once

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Parts texts that reach over several columns of the area, where each part stands as the other entries of its column
/// do.
void PartCloseTexts(const PagePieces& page, const TableRules& rules, TableArea* area);

}  // namespace host
