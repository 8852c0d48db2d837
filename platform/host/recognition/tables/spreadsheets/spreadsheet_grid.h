// The grid of a printed spreadsheet: which column and which row each cell stands in.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_columns.h"

namespace host {

class SpreadsheetGrid {
 public:
  /// `cells` are all lines of a page, with a chunk for each cell. The edges of the columns may be known.
  SpreadsheetGrid(std::vector<ChunkLine> cells, const std::vector<double>& edges);

  /// Is nearly everything a cell of the grid, painted row by row? The texts of other pages seldom fit into one.
  bool IsFilled() const;

  const std::vector<ChunkLine>& Lines() const { return lines_; }
  /// From most lines to the next, in font sizes.
  double Pitch() const { return pitch_; }
  size_t Columns() const { return edges_.size() + 1; }
  size_t ColumnOf(const TextChunk& cell) const { return FirstColumn(cell, edges_); }
  /// Where the column ends; not for the last one.
  double EdgeOf(size_t column) const { return edges_[column]; }
  bool KeepsToColumn(const TextChunk& cell) const { return host::KeepsToColumn(cell, edges_); }
  /// By line. One row has several when a cell has.
  int RowOf(size_t line) const { return rows_[line]; }

 private:
  void FindRows();
  /// Cells in the middle of a row stand half a line apart from those with two lines.
  bool IsHalfLine(size_t line) const;
  /// The row of the line.
  bool HasSeveralLines(size_t line) const;
  /// Was the text painted right behind the one above it, in the same column and look?
  bool IsNext(const ChunkLine& line, const TextChunk& above, const ChunkLine& next, const TextChunk& below) const;
  /// Has a row only such texts above the others? Then people have ended the lines themselves.
  bool IsUpperPart(const ChunkLine& line, const ChunkLine& next) const;
  /// Does it go on in its cell? The line above had no room for more, or is too close for a row.
  bool GoesOn(const ChunkLine& line, const TextChunk& above, const ChunkLine& next, const TextChunk& below) const;
  bool ReachesOver(const TextChunk& cell) const;
  /// Does a title or a paragraph begin further left than the entries of the first column? All text of a sheet stands in
  /// its cells.
  bool HasTextBeside() const;
  /// Does a sentence go on below itself though it runs over its column? A cell has it in one line, or keeps to its
  /// width.
  bool HasParagraph() const;

  std::vector<ChunkLine> lines_;
  double pitch_;
  std::vector<double> edges_;
  std::vector<TableColumn> columns_;
  std::vector<int> rows_;
};

}  // namespace host
