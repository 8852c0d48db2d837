// The rows of a table on a spreadsheet, where the lines of each are known.
#pragma once

#include "platform/host/recognition/tables/rows/table_rows.h"

namespace host {

TableRows FindSpreadsheetRows(const PlacedLines& table);

}  // namespace host
