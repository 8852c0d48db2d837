// A table that was found on a page, and its cells.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/found_figure.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

struct FoundCell {
  /// The number of the row and the column, from 0.
  int row = 0;
  int column = 0;
  int rowSpan = 1;
  int columnSpan = 1;
  bool isHeader = false;
  /// The place of the cell, in the space of the pieces. Boxes of cells don't overlap.
  FloatRect box;
  /// Indexes into `PagePieces::texts`, ascending. No piece is in two cells.
  std::vector<int> texts;
  /// The tick, the stars or other symbols that it shows instead of texts. It has no parts without any.
  FoundFigure symbols = {};

  bool IsEmpty() const { return texts.empty() && symbols.parts.empty(); }
};

struct FoundTable {
  FloatRect box;
  int rows = 0;
  int columns = 0;
  /// The cells row by row, empty ones included.
  std::vector<FoundCell> cells;
  /// How sure it is that this is a table: from 0 for certain to 4 for a guess.
  int doubt = 0;
  /// Whether the first row is taken for the heads of the columns without any sign of it. People seldom leave out the
  /// heads.
  bool isHeadGuessed = false;
  /// Signs that only make a stroke longer. They are in no cell.
  std::vector<int> unread = {};
  /// The heading right above the cells of a form. It names their fields, too, but is in no cell.
  std::vector<int> title = {};

  /// Sets the mark of each of its texts.
  void MarkTexts(std::vector<bool>* marks) const;
};

/// Returns the text of the table that was painted first.
int FirstTextOf(const FoundTable& table);

/// Puts the cells in the order of rows again, after some have changed their places.
void SortCells(FoundTable* table);
/// Adds an empty cell wherever there is none.
void AddEmptyCells(FoundTable* table);

}  // namespace host
