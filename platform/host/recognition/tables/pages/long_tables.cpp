/*
 * Decides whether a table goes on with one from the page before, and fits it to the columns of
 * that one. A found table is first reduced to an outline, and outlines are compared by the places
 * of their columns and by their heads. When they match, the columns of the rest are mapped to
 * those before, and its cells are moved there. The outline of the rest then takes over the columns
 * and the head, so that a table can be followed over several pages.
 */
#include "platform/host/recognition/tables/pages/long_tables.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Whether each column of texts lies between the rules of its column.
bool Hold(const std::vector<TableOutline::Column>& ruled, const std::vector<TableOutline::Column>& texts) {
  // Both must have the same number of columns, as `equal` also compares the lengths.
  return std::ranges::equal(ruled, texts, [](const TableOutline::Column& column, const TableOutline::Column& text) {
    return column.left < text.left && text.right < column.right;
  });
}

/// Returns for each column the one of the table before that it goes on with. Returns nothing unless all do.
std::vector<int> ColumnsBefore(const TableOutline& before, const TableOutline& next) {
  std::vector<int> places;
  const bool isRuled = AreRuled(next.columns);
  // Ruled columns are as wide as their cells and others as their text, so their edges can't be
  // compared. It is enough that each text lies within its cell, and the columns then match one to
  // one.
  if (isRuled != AreRuled(before.columns) &&
      (isRuled ? Hold(next.columns, before.columns) : Hold(before.columns, next.columns))) {
    places.resize(next.columns.size());
    std::iota(places.begin(), places.end(), 0);
    return places;
  }
  auto column = before.columns.begin();
  for (const TableOutline::Column& own : next.columns) {
    // The search goes on behind the last match, which keeps the order and gives no column away
    // twice. The next table may lack some: of four columns it may find {0, 2, 3}.
    column = std::find_if(column, before.columns.end(),
                          [&own](const TableOutline::Column& other) { return AreColumnsAligned(own, other); });
    if (column == before.columns.end()) return {};
    places.push_back(static_cast<int>(column++ - before.columns.begin()));
  }
  return places;
}

/// Returns the columns of the table before. If the next one is longer, it also tells which of them hold names: in a few
/// rows everything is said once.
std::vector<TableOutline::Column> JoinColumns(const TableOutline& before, const TableOutline& next) {
  std::vector<TableOutline::Column> columns = before.columns;
  const std::vector<int> places = ColumnsBefore(before, next);
  for (size_t i = 0; i < places.size() && next.rows.size() > before.rows.size(); ++i)
    columns[places[i]].hasNames |= next.columns[i].hasNames;
  return columns;
}

}  // namespace

bool AreColumnsAligned(const TableOutline::Column& a, const TableOutline::Column& b) {
  // Columns set to the left, to the right or centred keep one of these places even when their
  // texts differ in width.
  return std::abs(a.left - b.left) < kHair || std::abs(a.right - b.right) < kHair ||
         std::abs(a.left + a.right - b.left - b.right) < 2 * kHair;
}

bool AreRuled(const std::vector<TableOutline::Column>& columns) {
  constexpr double kRule = 0.5;
  // Fewer than two columns have no gap between them and count as ruled.
  return std::ranges::adjacent_find(columns, [](const TableOutline::Column& column, const TableOutline::Column& next) {
           return std::abs(next.left - column.right) > kRule;
         }) == columns.end();
}

TableOutline OutlineOf(const PagePieces& page, const FoundTable& table) {
  TableOutline outline;
  outline.box = table.box;
  outline.columns.resize(table.columns);
  outline.rows.resize(table.rows);
  outline.isHeadGuessed = table.isHeadGuessed;
  const auto isValue = [](const FoundCell& cell) { return !cell.isHeader && !cell.IsEmpty(); };
  // The head ends at the row of the first cell that holds a value. Without such a cell there are
  // no head rows, and everything counts as body.
  const auto first = std::ranges::find_if(table.cells, isValue);
  const int headRows = first == table.cells.end() ? 0 : first->row;
  outline.headRows = headRows;
  std::vector<int> names(table.columns);
  for (const FoundCell& cell : table.cells) {
    // Each filled cell below the head has a vote: three headers against two values give 1, so the
    // column holds names. A tie doesn't.
    if (cell.row >= headRows && !cell.IsEmpty()) names[cell.column] += cell.isHeader ? 1 : -1;
    TableOutline::Row& row = outline.rows[cell.row];
    for (const int number : cell.texts) {
      const TextPiece& text = page.texts[number];
      if (cell.row < headRows)
        outline.head += text.text;
      else if (cell.column == 0)
        outline.names += text.text;
      if (cell.rowSpan == 1) row = {std::min(row.bottom, text.box.bottom), std::max(row.top, text.box.top)};
    }
  }
  const auto measure = [&](bool isHead) {
    // The copy tells which columns an earlier pass has measured. Within one pass all cells may
    // still widen their column, while the second only fills those left without a width.
    const std::vector<TableOutline::Column> known = outline.columns;
    for (const FoundCell& cell : table.cells) {
      if (cell.columnSpan > 1 || !HasArea(cell.box) || (cell.row < headRows) != isHead) continue;
      if (known[cell.column].left < known[cell.column].right) continue;
      TableOutline::Column& column = outline.columns[cell.column];
      column.left = std::min<double>(column.left, cell.box.left);
      column.right = std::max<double>(column.right, cell.box.right);
    }
  };
  // The entries below the head are measured first: heads may stand elsewhere above their columns, and other pages don't
  // show them.
  measure(false);
  measure(true);
  for (int i = 0; i < table.columns; ++i) outline.columns[i].hasNames = names[i] > 0;
  return outline;
}

std::vector<TableOutline> OutlinesOf(const PagePieces& page, const std::vector<FoundTable>& tables,
                                     bool isRightToLeft) {
  std::vector<TableOutline> outlines;
  for (const FoundTable& table : tables) {
    outlines.push_back(OutlineOf(page, table));
    // Only a table wholly past the edge counts, so one that stands above or below in the same
    // width doesn't.
    const auto isBehind = [&](const FoundTable& other) {
      return isRightToLeft ? other.box.right <= table.box.left : other.box.left >= table.box.right;
    };
    outlines.back().tablesBehind = static_cast<int>(std::ranges::count_if(tables, isBehind));
  }
  return outlines;
}

bool GoesOn(const TableOutline& before, const TableOutline& next) {
  if (before.head.empty() || next.columns.size() < 2) return false;
  // A guessed head that differs from the one before is taken for an ordinary row, while the same
  // words again are a head of its own.
  const bool hasHead = !next.head.empty() && (!next.isHeadGuessed || next.head == before.head);
  return !hasHead && !ColumnsBefore(before, next).empty();
}

void GoOnFrom(const TableOutline& before, TableOutline* next) {
  next->columns = JoinColumns(before, *next);
  // Without the head, the test on the following page would fail, since it asks for one in the
  // table before.
  next->head = before.head;
  next->isHeadGuessed = before.isHeadGuessed;
}

bool GoOnFrom(const TableOutline& before, const PagePieces& page, FoundTable* table) {
  const TableOutline own = OutlineOf(page, *table);
  if (!GoesOn(before, own)) return false;
  // All of this is worked out before the cells change, because the places are looked up by their
  // old columns.
  const std::vector<int> places = ColumnsBefore(before, own);
  const int columns = static_cast<int>(before.columns.size());
  const std::vector<TableOutline::Column> joined = JoinColumns(before, own);
  for (FoundCell& cell : table->cells) {
    const int first = places[cell.column];
    // A cell also covers the columns skipped between its ends: with the places {0, 2, 3}, one over
    // the first two columns now spans three.
    const int last = places[cell.column + cell.columnSpan - 1];
    cell.isHeader = !cell.texts.empty() && joined[first].hasNames;
    cell.column = first;
    cell.columnSpan = last - first + 1;
  }
  table->columns = columns;
  // Comes last, as it needs the new number of columns and the cells in their new places.
  AddEmptyCells(table);
  return true;
}

}  // namespace host
