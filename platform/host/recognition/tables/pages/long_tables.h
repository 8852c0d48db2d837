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
    /// Do its entries name the rows?
    bool hasNames = false;
  };

  /// From the lowest to the highest text of its own.
  struct Row {
    float bottom = 1e9;
    float top = -1e9;
  };

  FloatRect box;
  std::vector<Column> columns;
  std::vector<Row> rows;
  /// The first ones.
  int headRows = 0;
  /// What the first column says below the head.
  std::u16string names;
  /// What its first row says, when that heads the columns.
  std::u16string head;
  bool isHeadGuessed = false;
  /// How many tables beside it are read later.
  int tablesBehind = 0;
};

/// The table with that outline before, and the place of the one that it goes on in.
struct OpenTable {
  TableOutline before;
  size_t next;
};

TableOutline OutlineOf(const PagePieces& page, const FoundTable& table);
/// By table.
std::vector<TableOutline> OutlinesOf(const PagePieces& page, const std::vector<FoundTable>& tables, bool isRightToLeft);

bool AreColumnsAligned(const TableOutline::Column& a, const TableOutline::Column& b);
/// Columns between rules are as wide as their cells and touch each other; others are as wide as their text.
bool AreRuled(const std::vector<TableOutline::Column>& columns);

/// Are these the columns of the table before, without heads of their own?
bool GoesOn(const TableOutline& before, const TableOutline& next);

/// Gives the rest of a table the columns of what stands before it; false when it is no rest of that.
bool GoOnFrom(const TableOutline& before, const PagePieces& page, FoundTable* table);
/// The same for what the next page has to know of both.
void GoOnFrom(const TableOutline& before, TableOutline* next);

}  // namespace host
