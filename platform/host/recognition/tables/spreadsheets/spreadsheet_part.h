// Some lines and columns of a printed spreadsheet. One table or several stand in it, with their titles.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_grid.h"

namespace host {

struct SpreadsheetPart {
  /// Outlives this.
  const SpreadsheetGrid* grid;
  /// The ends are not in it.
  size_t top;
  size_t bottom;
  size_t left;
  size_t right;

  const ChunkLine& Line(size_t line) const { return grid->Lines()[line]; }
  /// Of a line.
  std::vector<const TextChunk*> Cells(size_t line) const;
  /// Of a column, without the first line.
  std::vector<const TextChunk*> Entries(size_t column) const;
  /// Has the row of the line no more than one cell? It may have several lines.
  bool IsAlone(size_t line) const;

  SpreadsheetPart BelowTitles() const;
  bool HasRows() const;
  /// Does it have a head of its own? Then its rows are no more of the table above.
  bool BeginsTable(const TableRules& rules) const;
  TableArea Area() const;
};

}  // namespace host
