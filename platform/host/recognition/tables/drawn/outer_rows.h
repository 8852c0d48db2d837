// The rows of a ruled table that stand outside its rules. `lines` are those of the page.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// The head may stand above the first rule across the whole table. Answers where the table begins.
double AddHead(const std::vector<ChunkLine>& lines, const TableRules& rules, const TableRule& top, TableArea* area);
/// Where every other row is shaded, the last ones may stand below the last ground. Answers where the table ends.
double AddRowsBelow(const std::vector<ChunkLine>& lines, const TableRule& bottom, TableArea* area);
/// Where rules part the rows, the last one may have none below it. It stands as far below the last rule as another row
/// below its own. Answers the same.
double AddLastRow(const std::vector<ChunkLine>& lines, const std::vector<const TableRule*>& rules, TableArea* area);

/// The same for a table whose cells are drawn, but not those of its head. Takes the head out of the lines.
void AddHeadOfGrid(const TableRules& rules, std::vector<ChunkLine>* lines, FoundTable* table);

}  // namespace host
