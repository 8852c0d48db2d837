// Tells two tables that stand side by side on a spreadsheet from one with a column that is left empty.
#pragma once

#include <optional>

#include "platform/host/recognition/tables/spreadsheets/spreadsheet_part.h"

namespace host {

/// Returns the first column of another table that stands beside the first one in the part, if there is one.
std::optional<size_t> FindTableBeside(const SpreadsheetPart& part, const TableRules& rules);

}  // namespace host
