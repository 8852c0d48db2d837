/*
 * Finds the rows at the top of a page that belong to a table of the page before, and turns them
 * into a table. Text pieces are grouped into rows by their baselines and into texts by the gaps
 * between them, then each text is matched with a column of the earlier outline. Counting stops at
 * the first row that doesn't fit. Taking the rows removes their lines from the layout and groups
 * them again in the same way, so both steps see the same texts.
 */
#include "platform/host/recognition/tables/pages/rest_rows.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Returns the column of each text. Returns nothing unless each has one of its own.
std::vector<int> ColumnsOf(const TableOutline& table, const TextRow& row) {
  const bool isRuled = AreRuled(table.columns);
  const auto holds = [&](const TableOutline::Column& column, const FloatRect& box) {
    return isRuled ? column.left < box.left && box.right < column.right
                   : AreColumnsAligned(column, {box.left, box.right});
  };
  std::vector<int> columns;
  for (const TextRow::Text& text : row.texts) {
    // One text without a column, or two in the same one, makes the whole row fail, which callers
    // see as an empty answer.
    const auto column =
        std::ranges::find_if(table.columns, [&](const TableOutline::Column& one) { return holds(one, text.box); });
    const int place = static_cast<int>(column - table.columns.begin());
    if (column == table.columns.end() || std::ranges::find(columns, place) != columns.end()) return {};
    columns.push_back(place);
  }
  return columns;
}

/// Whether the line goes on in cells of the row above it.
bool GoesOnInRow(const TextRow& above, const TextRow& line, const std::vector<int>& columns) {
  constexpr double kNextLine = 1.3;  // of the size
  // A line that says something in the first column begins a new row, however close it stands.
  return above.baseline - line.baseline < kNextLine * line.size && std::ranges::find(columns, 0) == columns.end();
}

}  // namespace

std::vector<TextRow> FirstRows(const PagePieces& page, const std::vector<LayoutLine>& lines) {
  constexpr double kOneRow = 0.3;  // of the size
  constexpr size_t kMost = 8;
  std::vector<int> pieces;
  for (const LayoutLine& line : lines) pieces.insert(pieces.end(), line.pieces.begin(), line.pieces.end());
  std::ranges::stable_sort(pieces, std::greater(), [&page](int piece) { return page.texts[piece].baseline; });
  std::vector<TextRow> rows;
  for (auto piece = pieces.begin(); piece != pieces.end() && rows.size() < kMost;) {
    const TextPiece& first = page.texts[*piece];
    // Distances are measured from the highest piece, not from the one before, so a row can't drift
    // downwards. At size 10, a piece 2 lower still belongs to it and one 4 lower begins the next.
    const auto end = std::find_if(piece, pieces.end(), [&](int other) {
      return first.baseline - page.texts[other].baseline > kOneRow * first.size;
    });
    // Sorted by height alone, the pieces of a row may be out of order, and the gaps between them
    // need them from left to right.
    std::ranges::stable_sort(piece, end, {}, [&page](int other) { return page.texts[other].box.left; });
    TextRow& row = rows.emplace_back();
    row.baseline = first.baseline;
    row.size = first.size;
    for (; piece != end; ++piece) {
      const FloatRect& box = page.texts[*piece].box;
      if (row.texts.empty() || box.left - row.texts.back().box.right > kWidestSpace * row.size)
        row.texts.push_back({box, {}});
      row.texts.back().box = Union(row.texts.back().box, box);
      row.texts.back().pieces.push_back(*piece);
    }
  }
  return rows;
}

size_t CountRestRows(const TableOutline& before, const std::vector<TextRow>& rows) {
  constexpr double kMostColumns = 0.6;
  size_t count = 0;
  for (const TextRow& row : rows) {
    const std::vector<int> columns = ColumnsOf(before, row);
    // Of four columns at least three must be filled, as 0.6 * 4 = 2.4. Two is the least for any
    // table.
    const bool isRow = columns.size() > 1 && columns.size() >= kMostColumns * before.columns.size();
    // A sparser line is accepted only as the continuation of a row already counted. Since the loop
    // ends at the first failure, `count` - 1 is the row right above.
    if (!isRow && (columns.empty() || count == 0 || !GoesOnInRow(rows[count - 1], row, columns))) break;
    ++count;
  }
  return count;
}

FoundTable TakeRestRows(const RestRows& rest, const PagePieces& page, std::vector<LayoutLine>* lines) {
  const TableOutline& before = rest.before;
  std::vector<LayoutLine> taken;
  std::erase_if(*lines, [&](const LayoutLine& line) {
    // `first` is the upper baseline and `last` the lower one; the tolerance keeps the lines at
    // both ends.
    const bool isRest = line.baseline < rest.first + kHair && line.baseline > rest.last - kHair;
    if (isRest) taken.push_back(line);
    return isRest;
  });
  FoundTable table;
  table.columns = static_cast<int>(before.columns.size());
  const TextRow* above = nullptr;
  const std::vector<TextRow> rows = FirstRows(page, taken);
  for (const TextRow& row : rows) {
    const std::vector<int> columns = ColumnsOf(before, row);
    // Adds one unless the line goes on in the row above, so the current row is `rows` - 1 from
    // here on.
    table.rows += !above || !GoesOnInRow(*above, row, columns);
    above = &row;
    for (size_t i = 0; i < columns.size(); ++i) {
      const auto [box, pieces] = row.texts[i];
      table.box = Union(table.box, box);
      const auto isSame = [&](const FoundCell& cell) {
        return cell.row + 1 == table.rows && cell.column == columns[i];
      };
      // A continuing line finds the cell its row already has in that column and adds to it;
      // otherwise a new one is made. Inserting may move the cells, so the iterator is taken anew.
      auto cell = std::ranges::find_if(table.cells, isSame);
      if (cell == table.cells.end())
        cell =
            table.cells.insert(cell, {table.rows - 1, columns[i], 1, 1, before.columns[columns[i]].hasNames, box, {}});
      cell->box = Union(cell->box, box);
      cell->texts.insert(cell->texts.end(), pieces.begin(), pieces.end());
    }
  }
  // Pieces were gathered by their place on the page; the cells list them by number.
  for (FoundCell& cell : table.cells) std::ranges::sort(cell.texts);
  AddEmptyCells(&table);
  return table;
}

}  // namespace host
