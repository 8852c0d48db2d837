// Some lines and columns of a printed spreadsheet. One table or several stand in it, with their titles.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_grid.h"

namespace host {

struct SpreadsheetPart {
  /// The grid must outlive the part.
  const SpreadsheetGrid* grid;
  /// The part reaches from the line `top` to before `bottom`, and from the column `left` to before `right`.
  size_t top;
  size_t bottom;
  size_t left;
  size_t right;

  const ChunkLine& Line(size_t line) const { return grid->Lines()[line]; }
  /// Returns the cells of the line that stand in the part.
  std::vector<const TextChunk*> Cells(size_t line) const;
  /// Returns the cells of the column that stand in the part, without those of its first line.
  std::vector<const TextChunk*> Entries(size_t column) const;
  /// Whether the row of the line has no more than one cell. That cell may have several lines.
  bool IsAlone(size_t line) const;

  SpreadsheetPart BelowTitles() const;
  bool HasRows() const;
  /// Whether the part has a head of its own. Its rows are no more of the table above then.
  bool BeginsTable(const TableRules& rules) const;
  TableArea Area() const;
};

}  // namespace host
