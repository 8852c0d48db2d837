// Finds where another table begins below the first. No table goes on over a line that stands alone and is set off as a
// heading, nor over heads like its own.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Whether the line begins the head of another table, below a row that ends in a number. The head has only words in a
/// look of their own, and another such row follows. Payslips have their tables right below each other.
bool HeadsNextRows(const std::vector<ChunkLine>& lines, size_t number);

/// Returns the lines of the page above and below the first heading in the area; nothing without one.
std::vector<std::vector<ChunkLine>> PartAtHeading(const std::vector<ChunkLine>& lines, const TableArea& area);
/// Returns the lines of the page above the first line that repeats the heads of the area, and those from there on.
std::vector<std::vector<ChunkLine>> PartAtNextHead(const std::vector<ChunkLine>& lines, const TableArea& area);
/// Returns the lines of the page above and below the place where rows with other columns begin, such as those of
/// addresses below the data of a letter. Only the first column is common to both.
std::vector<std::vector<ChunkLine>> PartAtOtherColumns(const std::vector<ChunkLine>& lines, const TableArea& area);

}  // namespace host
