#include "platform/host/recognition/tables/rows/numbered_rows.h"

#include <algorithm>

namespace host {

namespace {

const Placed* FindIn(const PlacedLines& table, int line, int column) {
  const auto placed = std::ranges::find_if(
      table.Chunks(line), [column](const Placed& other) { return other.first <= column && column <= other.last; });
  return placed == table.Chunks(line).end() ? nullptr : &*placed;
}

/// The lines with the numbers of a column.
struct Numbers {
  std::vector<int> lines;
  /// Whether they count 1, 2, 3 and so on.
  bool areSuccessive = true;
};

/// Returns the numbers of the column. There are none unless it says nothing else, and has one in the first line of the
/// body.
Numbers NumbersIn(const PlacedLines& table, int headLines, int column) {
  Numbers numbers;
  int last = 0;
  for (int i = headLines; i < table.Lines(); ++i) {
    const Placed* placed = FindIn(table, i, column);
    if (!placed && i == headLines) return {};
    if (!placed) continue;
    const TextChunk& chunk = *placed->chunk;
    if (placed->first != placed->last || chunk.letters > 0 || chunk.digits == 0) return {};
    numbers.areSuccessive &= chunk.wording.separator == 0 && (last == 0 || chunk.number == last + 1);
    last = chunk.number;
    numbers.lines.push_back(i);
  }
  return numbers;
}

/// Whether each column that has text in the lines from `first` to before `end` has some in the first of them. Cells
/// stand at the top of their row then. No cell holds two numbers, such as those of sums. A line that lacks nothing but
/// a number may be a row of its own, and one that stands closer to the next number belongs to that.
bool BeginTogether(const PlacedLines& table, int first, int end, bool mayLackNumbers) {
  constexpr double kCloser = 0.9;
  if (end - first > 1 && end < table.Lines() && table.Distance(end) < kCloser * table.Distance(end - 1)) return false;
  for (int i = first + 1; i < end; ++i) {
    if (mayLackNumbers && table.Chunks(i).size() + 1 >= table.Chunks(first).size()) return false;
    for (const Placed& placed : table.Chunks(i)) {
      const Placed* above = FindIn(table, first, placed.first);
      if (!above || (above->chunk->IsNumber() && placed.chunk->IsNumber())) return false;
    }
  }
  return true;
}

/// Whether most lines within the rows are more than a name alone, which may be that of the next rows. `rows` holds the
/// first line of each row.
bool HaveMoreThanNames(const PlacedLines& table, const std::vector<int>& rows) {
  int names = 0;
  int others = 0;
  for (int i = rows.front(); i < table.Lines(); ++i) {
    const std::vector<Placed>& line = table.Chunks(i);
    if (std::ranges::find(rows, i) == rows.end()) ++(line.size() == 1 && line.front().first == 0 ? names : others);
  }
  return names < others;
}

}  // namespace

std::vector<int> FindNumberedRows(const PlacedLines& table, int headLines) {
  constexpr size_t kFewest = 3;
  for (int column = 0; column < table.Columns(); ++column) {
    auto [rows, areSuccessive] = NumbersIn(table, headLines, column);
    if (rows.size() < kFewest || (!areSuccessive && !HaveMoreThanNames(table, rows))) continue;
    rows.push_back(table.Lines());
    std::vector<int> rowOf;
    for (size_t row = 0; row + 1 < rows.size() && BeginTogether(table, rows[row], rows[row + 1], !areSuccessive); ++row)
      rowOf.resize(rows[row + 1], static_cast<int>(row));
    if (std::ssize(rowOf) == table.Lines()) return rowOf;
  }
  return {};
}

}  // namespace host
