// Sheets that are wider than their pages: the columns that have no room follow on a later page, in the same rows.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/tables/pages/long_tables.h"

namespace host {

/// The table with the first columns, and its page.
struct WideTable {
  TableOutline before;
  size_t page;
};

/// Whether there is room for further rows below the table. Without such room it may have its rows in the same places as
/// another sheet, only because both fill their pages.
bool EndsItself(const TableOutline& table, const FloatRect& page);

/// Whether the next table has the next columns of the one before. It begins at the left of its page, and the one before
/// leaves it no room. `page` is the visible part of both pages.
bool GoesOnBeside(const TableOutline& before, const TableOutline& next, const FloatRect& page);

/// Returns the outline of a page on which only the last column of a table stands.
TableOutline OutlineOfColumn(const std::vector<LayoutLine>& lines);
/// Makes a table of the lines that stand in the rows of the table before, and takes them out of the lines.
FoundTable TakeColumn(const TableOutline& before, std::vector<LayoutLine>* lines);

/// Gives the table the rows of the one before. Returns false when its own stand elsewhere.
bool PutBeside(const TableOutline& before, const PagePieces& page, FoundTable* table);
/// Gives the outline the rows of the table before, and its head if it has none, for further pages with more columns.
void PutBeside(const TableOutline& before, TableOutline* next);

}  // namespace host
