// What begins a table below another one. No table goes on over a line that stands alone and is set off as its heading
// is, nor over heads like its own.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Below a row that ends in a number, does the line begin a head: only words in a look of their own, above the next
/// such row? Payslips have their tables right below each other.
bool HeadsNextRows(const std::vector<ChunkLine>& lines, size_t number);

/// The lines of the page above and below the first heading in the area; nothing without one.
std::vector<std::vector<ChunkLine>> PartAtHeading(const std::vector<ChunkLine>& lines, const TableArea& area);
/// The same for the first line that repeats the heads of the area.
std::vector<std::vector<ChunkLine>> PartAtNextHead(const std::vector<ChunkLine>& lines, const TableArea& area);
/// The same where rows with other columns begin, as those of addresses below the data of a letter. Only the first
/// column is common.
std::vector<std::vector<ChunkLine>> PartAtOtherColumns(const std::vector<ChunkLine>& lines, const TableArea& area);

}  // namespace host
