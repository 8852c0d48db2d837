// A table whose text alone, perhaps with a few rules, tells rows and columns.
#pragma once

#include <optional>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Makes a table of the area. Returns nothing when it has less than two columns, or may be something else than a table.
std::optional<FoundTable> BuildTextTable(TableArea area, const TableRules& rules);

}  // namespace host
