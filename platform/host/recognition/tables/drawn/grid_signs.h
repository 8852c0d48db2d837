// What tells the cells of a table from other text and drawings between rules.
#pragma once

#include "platform/host/recognition/tables/drawn/grid_table.h"
#include "platform/host/recognition/tables/drawn/rule_grid.h"

namespace host {

GridTable::Kind KindOfGrid(const PagePieces& page, const TableRules& rules, const RuleNet& net, const RuleGrid& grid);

}  // namespace host
