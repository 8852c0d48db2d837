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

/// Is there room for further rows below the table? Full pages of two sheets have their rows in the same places.
bool EndsItself(const TableOutline& table, const FloatRect& page);

/// Does the table have the next columns of the one before? It begins at the left of its page, and the other one leaves
/// it no room. `page` is what is seen of both.
bool GoesOnBeside(const TableOutline& before, const TableOutline& next, const FloatRect& page);

/// What a page says when only the last column stands there.
TableOutline OutlineOfColumn(const std::vector<LayoutLine>& lines);
/// The lines that stand in the rows of the table before.
FoundTable TakeColumn(const TableOutline& before, std::vector<LayoutLine>* lines);

/// Gives the table the rows of the one before; false when these are others.
bool PutBeside(const TableOutline& before, const PagePieces& page, FoundTable* table);
/// The same for what further pages have to know of it.
void PutBeside(const TableOutline& before, TableOutline* next);

}  // namespace host
