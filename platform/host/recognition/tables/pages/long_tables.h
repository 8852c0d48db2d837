// Tables that go on over the end of a page. Only the first page may have their heads, which then hold for all rows.
#pragma once

#include <string>
#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// What the next page has to know of a table.
struct TableOutline {
  struct Column {
    double left = 1e9;
    double right = -1e9;
    /// Whether its entries name the rows.
    bool hasNames = false;
  };

  /// The heights between which the texts of the row stand. Cells that reach over several rows don't count.
  struct Row {
    float bottom = 1e9;
    float top = -1e9;
  };

  FloatRect box;
  std::vector<Column> columns;
  std::vector<Row> rows;
  /// How many rows head the columns.
  int headRows = 0;
  /// What the first column says below the head.
  std::u16string names;
  /// What the rows of the head say; empty without one.
  std::u16string head;
  bool isHeadGuessed = false;
  /// How many tables beside this one are read later.
  int tablesBehind = 0;
};

/// The outline of a table of the page before, and the place of the table that goes on with it.
struct OpenTable {
  TableOutline before;
  size_t next;
};

TableOutline OutlineOf(const PagePieces& page, const FoundTable& table);
/// Returns the outline of each table of a page, with the number of those beside it that are read later.
std::vector<TableOutline> OutlinesOf(const PagePieces& page, const std::vector<FoundTable>& tables, bool isRightToLeft);

bool AreColumnsAligned(const TableOutline::Column& a, const TableOutline::Column& b);
/// Whether the columns stand between rules. Such columns are as wide as their cells and touch each other; others are as
/// wide as their text.
bool AreRuled(const std::vector<TableOutline::Column>& columns);

/// Whether the next table has the columns of the one before, and no head of its own.
bool GoesOn(const TableOutline& before, const TableOutline& next);

/// Gives the rest of a table the columns of what stands before it. Returns false when it is no rest of that.
bool GoOnFrom(const TableOutline& before, const PagePieces& page, FoundTable* table);
/// Gives the outline of the rest the columns and the head of the table before, for the pages behind.
void GoOnFrom(const TableOutline& before, TableOutline* next);

}  // namespace host
