/*
 * Cuts a rectangle of lines and columns out of a grid and turns it into a table area. Cells are
 * handed out as pointers into the lines of the grid, which must stay alive while they are used.
 * Skipping titles moves the top down in a copy, and the checks for rows and for a head work on
 * that copy.
 */
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_part.h"

#include <utility>

#include "platform/host/recognition/tables/rows/head_lines.h"

namespace host {

std::vector<const TextChunk*> SpreadsheetPart::Cells(size_t line) const {
  std::vector<const TextChunk*> cells;
  for (const TextChunk& cell : Line(line).chunks)
    if (grid->ColumnOf(cell) >= left && grid->ColumnOf(cell) < right) cells.push_back(&cell);
  return cells;
}

std::vector<const TextChunk*> SpreadsheetPart::Entries(size_t column) const {
  std::vector<const TextChunk*> entries;
  // Only one line is left out, so the lower lines of a taller head count as entries.
  for (size_t line = top + 1; line < bottom; ++line)
    for (const TextChunk* cell : Cells(line))
      if (grid->ColumnOf(*cell) == column) entries.push_back(cell);
  return entries;
}

bool SpreadsheetPart::IsAlone(size_t line) const {
  // Looks only downwards, so cells beside an upper line of the same row don't count.
  for (size_t i = line; i < bottom && grid->RowOf(i) == grid->RowOf(line); ++i)
    if (Cells(i).size() > 1) return false;
  return true;
}

SpreadsheetPart SpreadsheetPart::BelowTitles() const {
  SpreadsheetPart part = *this;
  while (part.top < part.bottom && part.IsAlone(part.top) && !part.Line(part.top).IsHead()) ++part.top;
  return part;
}

bool SpreadsheetPart::HasRows() const { return BelowTitles().top < bottom; }

bool SpreadsheetPart::BeginsTable(const TableRules& rules) const {
  const TableArea area = BelowTitles().Area();
  const PlacedLines table(area, rules);
  return !table.Chunks().empty() && HeadLines(table) > 0;
}

TableArea SpreadsheetPart::Area() const {
  TableArea area;
  // Indexed by the column in the grid, not counted from `left`.
  std::vector<bool> isUsed(right);
  for (size_t i = top; i < bottom; ++i) {
    ChunkLine line = Line(i);
    line.chunks.clear();
    for (const TextChunk* cell : Cells(i)) {
      line.chunks.push_back(*cell);
      if (grid->KeepsToColumn(*cell)) isUsed[grid->ColumnOf(*cell)] = true;
    }
    // Skipped before either list grows, which keeps `rows` in step with the lines.
    if (line.chunks.empty()) continue;
    area.AddBelow(std::move(line));
    area.rows.push_back(grid->RowOf(i));
  }
  // Columns without text are those of another table.
  bool isFirst = true;
  for (size_t column = left; column < right; ++column) {
    if (!isUsed[column]) continue;
    // With columns 0, 2 and 3 in use, the edges of 1 and 2 are taken, so the empty column 1 falls
    // to the first.
    if (!isFirst) area.edges.push_back(grid->EdgeOf(column - 1));
    isFirst = false;
  }
  return area;
}

}  // namespace host
