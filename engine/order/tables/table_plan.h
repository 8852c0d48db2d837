// Which of the chosen content goes into which cell of a new table.
#pragma once

#include <string>
#include <vector>

#include "engine/order/pieces/content_piece.h"
#include "engine/order/tables/recognized_table.h"

namespace lumarch {

struct PlannedCell {
  CellShape shape;
  ContentPieces pieces;
  std::vector<ContentPieces> figures = {};
};

struct PlannedRow {
  /// The group of the row, as in `RecognizedRow`.
  std::u16string group;
  std::vector<PlannedCell> cells;
  /// The box around the row's content.
  FloatRect rect;
};

/// Returns the number of columns that the row's own cells take, without cells that reach down from above.
int CountColumns(const PlannedRow& row);

/// Shares the pieces out among the recognised cells; a text may run across several. Empty cells keep their place in a
/// row, so that the others stay in their columns. What lies in no cell becomes rows of one cell each, at its height,
/// but for the rules and grounds of the table.
std::vector<PlannedRow> CollectRegionContent(QPD_Page* page, const ContentPieces& pieces,
                                             const std::vector<RecognizedRow>& recognized);

}  // namespace lumarch
