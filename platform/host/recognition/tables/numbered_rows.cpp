#include "platform/host/recognition/tables/numbered_rows.h"

#include <algorithm>

namespace host {

namespace {

const Placed* FindIn(const PlacedLines& table, int line, int column) {
  const auto placed = std::ranges::find_if(
      table.Chunks(line), [column](const Placed& other) { return other.first <= column && column <= other.last; });
  return placed == table.Chunks(line).end() ? nullptr : &*placed;
}

/// The lines with the numbers of the column, if it says nothing else and the body begins with the first one.
std::vector<int> LinesThatCount(const PlacedLines& table, int headLines, int column) {
  std::vector<int> lines;
  int last = 0;
  for (int i = headLines; i < table.Lines(); ++i) {
    const Placed* placed = FindIn(table, i, column);
    if (!placed && i == headLines) return {};
    if (!placed) continue;
    const TextChunk& chunk = *placed->chunk;
    const bool isNumber =
        placed->first == placed->last && chunk.letters == 0 && chunk.digits > 0 && chunk.separator == 0;
    if (!isNumber || (last > 0 && chunk.number != last + 1)) return {};
    last = chunk.number;
    lines.push_back(i);
  }
  return lines;
}

/// Has each column that says something in these lines begun with the first one? Cells stand at the top of their row
/// then.
bool BeginTogether(const PlacedLines& table, int first, int end) {
  for (int i = first + 1; i < end; ++i)
    for (const Placed& placed : table.Chunks(i))
      if (!FindIn(table, first, placed.first)) return false;
  return true;
}

}  // namespace

std::vector<int> FindNumberedRows(const PlacedLines& table, int headLines) {
  constexpr size_t kFewest = 3;
  for (int column = 0; column < table.Columns(); ++column) {
    std::vector<int> rows = LinesThatCount(table, headLines, column);
    if (rows.size() < kFewest) continue;
    rows.push_back(table.Lines());
    std::vector<int> rowOf;
    for (size_t row = 0; row + 1 < rows.size() && BeginTogether(table, rows[row], rows[row + 1]); ++row)
      rowOf.resize(rows[row + 1], static_cast<int>(row));
    if (std::ssize(rowOf) == table.Lines()) return rowOf;
  }
  return {};
}

}  // namespace host
