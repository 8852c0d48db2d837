// Which lines of a table stand in its head, and which of the others make one row.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

struct TableRows {
  int headLines = 0;
  bool isHeadGuessed = false;
  /// By line; for those behind the head, from 0.
  std::vector<int> rowOf;
  /// Where white parts the rows: how far the closest lines of a cell are apart.
  std::optional<double> closest;
};

TableRows FindRows(const PlacedLines& table);

/// How far the lines of one cell are apart at most, when the closest ones are so far.
inline double WithinCell(double closest, double size) {
  constexpr double kSlack = 0.1;  // of the size
  return closest + kSlack * size;
}

}  // namespace host
