#include "platform/host/recognition/tables/signs/text_table.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "platform/host/recognition/tables/cells/centred_names.h"
#include "platform/host/recognition/tables/chunks/formulas.h"
#include "platform/host/recognition/tables/signs/cards.h"
#include "platform/host/recognition/tables/signs/table_head.h"
#include "platform/host/recognition/tables/signs/table_signs.h"

namespace host {

namespace {

/// Whether the text is a heading between rows, in the middle above the columns beside the row heads.
bool StandsOverAll(const PlacedLines& table, const Placed& placed) {
  constexpr double kOffCentre = 0.1;  // of their width
  const double middle = (table.Column(1).left + table.Column(table.Columns() - 1).right) / 2;
  const double centre = (placed.chunk->box.left + placed.chunk->box.right) / 2;
  return placed.last > placed.first && placed.first > 0 &&
         std::abs(centre - middle) < kOffCentre * (table.Column(table.Columns() - 1).right - table.Column(1).left);
}

/// Whether the line is one cell: a heading in the middle of the table, or a row whose rule or ground is in one piece,
/// where others are drawn cell by cell.
bool IsOneCell(const PlacedLines& table, int line) {
  const std::vector<Placed>& chunks = table.Chunks(line);
  return chunks.size() == 1 && chunks.front().first == 0 &&
         (table.Area().edges.empty() ? table.IsInMiddle(chunks.front()) : table.HasWholeRuleBelow(line));
}

/// Tells which cell covers each place of a table.
class CellGrid {
 public:
  CellGrid(int rows, int columns) : columns_(columns), cellAt_(static_cast<size_t>(rows) * columns, kFree) {}

  /// Returns the cell that covers the place where the given one begins. When the place is free, the given cell is added
  /// and returned.
  TextCell& Cover(const TextCell& cell) {
    if (const int known = At(cell.row, cell.column); known != kFree) return cells_[known];
    return Add(cell);
  }

  TextCell& Add(const TextCell& cell) {
    for (int row = cell.row; row < cell.row + cell.rowSpan; ++row)
      for (int column = cell.column; column < cell.End(); ++column)
        if (At(row, column) == kFree) At(row, column) = static_cast<int>(cells_.size());
    return cells_.emplace_back(cell);
  }

  /// Returns the cells row by row, with empty ones in the free places.
  std::vector<TextCell> TakeCells() {
    for (int place = 0; place < static_cast<int>(cellAt_.size()); ++place)
      Cover({place / columns_, place % columns_, 1, 1, {}});
    std::ranges::sort(cells_, {}, [](const TextCell& cell) { return std::pair(cell.row, cell.column); });
    return std::move(cells_);
  }

 private:
  static constexpr int kFree = -1;
  int& At(int row, int column) { return cellAt_[static_cast<size_t>(row) * columns_ + column]; }

  const int columns_;
  std::vector<int> cellAt_;
  std::vector<TextCell> cells_;
};

void AddLine(const PlacedLines& table, int line, int row, CellGrid* grid) {
  const bool isOneCell = IsOneCell(table, line);
  for (const Placed& placed : table.Chunks(line)) {
    const bool isHeading = isOneCell || (table.Chunks(line).size() == 1 && StandsOverAll(table, placed));
    const int first = isHeading && !isOneCell ? 1 : placed.first;
    grid->Cover({row, first, 1, isHeading ? table.Columns() - first : 1, {}}).chunks.push_back(placed.chunk);
  }
}

/// Whether most places of the table are free. The labels of a chart or a plan stand in rows and columns, too, but leave
/// most places free.
bool IsSparse(const FoundTable& table) {
  constexpr double kLeast = 0.4;  // of the places
  int filled = 0;
  for (const FoundCell& cell : table.cells)
    if (!cell.texts.empty()) filled += cell.rowSpan * cell.columnSpan;
  return filled < kLeast * table.rows * table.columns;
}

FoundCell FoundCellOf(const TextCell& cell, int headRows) {
  FoundCell found = {cell.row, cell.column, cell.rowSpan, cell.columnSpan, cell.row < headRows, {}, {}};
  for (const TextChunk* chunk : cell.chunks) {
    found.box = Union(found.box, Union(chunk->box, chunk->checkBox));
    found.texts.insert(found.texts.end(), chunk->texts.begin(), chunk->texts.end());
  }
  return found;
}

/// Adds the first sign of the stroke to the cell that stands nearest beside its middle. The others are not read.
void AddStroke(const TextChunk& stroke, FoundTable* table) {
  const FloatRect& box = stroke.box;
  const auto distance = [&box, middle = (box.bottom + box.top) / 2](const FoundCell& cell) {
    return std::tuple(cell.texts.empty(), std::max({0.F, cell.box.bottom - middle, middle - cell.box.top}),
                      std::max(cell.box.left - box.right, box.left - cell.box.right));
  };
  std::ranges::min_element(table->cells, {}, distance)->texts.push_back(stroke.texts.front());
  table->unread.insert(table->unread.end(), stroke.texts.begin() + 1, stroke.texts.end());
}

}  // namespace

std::optional<FoundTable> BuildTextTable(TableArea area, const TableRules& rules) {
  constexpr int kDoubt = 2;
  for (ChunkLine& line : area.lines) line.SetByChunks();
  if (!area.IsCertain() && !area.HasGroupedHead() && !LooksLikeTable(PlacedLines(area, rules))) return {};
  std::vector<TextChunk> strokes;
  if (!area.IsSpreadsheet()) strokes = TakeStrokes(&area.lines);
  PlacedLines table(area, rules);
  if (table.Chunks().empty()) return {};
  if (!area.IsSpreadsheet()) table.JoinWords();
  const TableRows rows = FindRows(table);
  if (!area.IsCertain() && AreCards(table, rows)) return {};
  const std::vector<TextCell> head = MakeHead(table, rows);
  int headRows = 0;
  for (const TextCell& cell : head) headRows = std::max(headRows, cell.row + 1);

  FoundTable found = {area.box, headRows + rows.rowOf.back() + 1, table.Columns(), {}, kDoubt, rows.isHeadGuessed};
  CellGrid grid(found.rows, found.columns);
  for (const TextCell& cell : head) grid.Add(cell);
  for (int line = rows.headLines; line < table.Lines(); ++line)
    AddLine(table, line, headRows + rows.rowOf[line], &grid);
  for (const TextCell& cell : grid.TakeCells()) found.cells.push_back(FoundCellOf(cell, headRows));
  for (const TextChunk& stroke : strokes) AddStroke(stroke, &found);
  if (!area.isRuled && !area.IsCertain() && IsSparse(found)) return {};
  if (table.HasLabels())
    for (FoundCell& cell : found.cells) cell.isHeader = cell.column % 2 == 0 && !cell.texts.empty();
  SpreadCentredNames(&found);
  return found;
}

}  // namespace host
