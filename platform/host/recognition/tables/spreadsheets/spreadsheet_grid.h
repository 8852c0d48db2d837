// The grid of a printed spreadsheet: which column and which row each cell stands in.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_columns.h"

namespace host {

class SpreadsheetGrid {
 public:
  /// `cells` are all lines of a page, with a chunk for each cell. `edges` part the columns; they are empty when the
  /// page doesn't show them.
  SpreadsheetGrid(std::vector<ChunkLine> cells, const std::vector<double>& edges);

  /// Whether nearly every text is a cell of the grid, painted row by row. The texts of other pages seldom fit into a
  /// grid.
  bool IsFilled() const;

  const std::vector<ChunkLine>& Lines() const { return lines_; }
  /// The usual distance between the baselines of two lines, in font sizes.
  double Pitch() const { return pitch_; }
  size_t Columns() const { return edges_.size() + 1; }
  size_t ColumnOf(const TextChunk& cell) const { return FirstColumn(cell, edges_); }
  /// Where the column ends. The last column has no such edge.
  double EdgeOf(size_t column) const { return edges_[column]; }
  bool KeepsToColumn(const TextChunk& cell) const { return host::KeepsToColumn(cell, edges_); }
  /// The row of the line. One row has several lines when one of its cells has.
  int RowOf(size_t line) const { return rows_[line]; }

 private:
  void FindRows();
  /// Whether a line with several cells stands only half a line away. Cells in the middle of a row stand so beside those
  /// with two lines.
  bool IsHalfLine(size_t line) const;
  /// Whether the row of the line has several lines.
  bool HasSeveralLines(size_t line) const;
  /// Whether the text below was painted right behind the one above it, in the same column and look.
  bool IsNext(const ChunkLine& line, const TextChunk& above, const ChunkLine& next, const TextChunk& below) const;
  /// Whether the line holds nothing but the upper lines of cells in a row with more cells. People have ended these
  /// lines themselves.
  bool IsUpperPart(const ChunkLine& line, const ChunkLine& next) const;
  /// Whether the text above goes on below in its cell. The line above had no room for more, or is too close for a row.
  bool GoesOn(const ChunkLine& line, const TextChunk& above, const ChunkLine& next, const TextChunk& below) const;
  bool ReachesOver(const TextChunk& cell) const;
  /// Whether a title or a paragraph begins further left than the entries of the first column. On a sheet all text
  /// stands in cells.
  bool HasTextBeside() const;
  /// Whether a sentence goes on below itself though it runs over its column. A cell has it in one line, or keeps to its
  /// width.
  bool HasParagraph() const;

  std::vector<ChunkLine> lines_;
  double pitch_;
  std::vector<double> edges_;
  std::vector<TableColumn> columns_;
  std::vector<int> rows_;
};

}  // namespace host
