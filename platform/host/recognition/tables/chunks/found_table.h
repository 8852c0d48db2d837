// A table that was found on a page, and its cells.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct FoundCell {
  /// From 0.
  int row = 0;
  int column = 0;
  int rowSpan = 1;
  int columnSpan = 1;
  bool isHeader = false;
  /// In the space of the pieces. Boxes of cells don't overlap.
  FloatRect box;
  /// Indexes into `PagePieces::texts`, ascending. No piece is in two cells.
  std::vector<int> texts;
};

struct FoundTable {
  FloatRect box;
  int rows = 0;
  int columns = 0;
  /// Row by row, empty cells included.
  std::vector<FoundCell> cells;
  /// 0 sure, to 4 guessed.
  int doubt = 0;
  /// Nothing tells whether the first row heads the columns, but people seldom leave out the heads.
  bool isHeadGuessed = false;
  /// Signs that only make a stroke longer, in none of the cells.
  std::vector<int> unread = {};

  /// Sets the places of all its texts.
  void MarkTexts(std::vector<bool>* marks) const;
};

/// The first of its texts, by the order of painting.
int FirstTextOf(const FoundTable& table);

/// Puts the cells row by row again, after some have changed their places.
void SortCells(FoundTable* table);
/// Wherever no cell is.
void AddEmptyCells(FoundTable* table);

}  // namespace host
