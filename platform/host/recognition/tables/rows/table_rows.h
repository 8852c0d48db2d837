// Which lines of a table stand in its head, and which of the others make one row.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

struct TableRows {
  int headLines = 0;
  bool isHeadGuessed = false;
  /// The row of each line, counted from 0 behind the head.
  std::vector<int> rowOf;
  /// How far the closest lines of a cell are apart; known only where white parts the rows.
  std::optional<double> closest;
};

TableRows FindRows(const PlacedLines& table);

/// Returns how far the lines of one cell are apart at most, when its closest ones are `closest` apart.
inline double WithinCell(double closest, double size) {
  constexpr double kSlack = 0.1;  // of the size
  return closest + kSlack * size;
}

}  // namespace host
