// The rows of a ruled table that stand outside its rules. `lines` are those of the page.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Adds the head to the area, if it stands above `top`, the first rule across the whole table. Returns the height at
/// which the table begins.
double AddHead(const std::vector<ChunkLine>& lines, const TableRules& rules, const TableRule& top, TableArea* area);
/// Adds the last rows to the area, if they stand below the end of the last ground. That is so in some tables where
/// every other row is shaded, or only the head. Returns the height at which the table ends.
double AddRowsBelow(const std::vector<ChunkLine>& lines, const std::vector<const TableRule*>& rules, TableArea* area);
/// Adds the last row to the area, if no rule stands below it though rules part the others. It stands as far below the
/// last rule as another row below its own. Returns the height at which the table ends.
double AddLastRow(const std::vector<ChunkLine>& lines, const std::vector<const TableRule*>& rules, TableArea* area);

/// Returns the places where the columns of the table part.
std::vector<double> EdgesOf(const FoundTable& table);
/// Adds the head to a table in which only the other cells are drawn, and takes it out of the lines.
void AddHeadOfGrid(const TableRules& rules, std::vector<ChunkLine>* lines, FoundTable* table);

}  // namespace host
