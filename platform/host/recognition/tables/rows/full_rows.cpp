#include "platform/host/recognition/tables/rows/full_rows.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace host {

namespace {

/// Whether the first column has room in the upper line for the word that begins the lower one. The lower line begins a
/// row then.
bool HasRoomAbove(const PlacedLines& table, int above, int below) {
  constexpr double kGap = 2;  // between columns, in font sizes
  const Placed& upper = table.Chunks(above).front();
  const Placed& lower = table.Chunks(below).front();
  const double size = table.Line(below).size;
  return !IsWrapped(*upper.chunk, *lower.chunk, table.RoomOf(upper) - kGap * size, size);
}

/// Returns which of `heads`, the lines that begin in the first column, stands nearest to the line.
size_t FindRowOf(const PlacedLines& table, int line, const std::vector<int>& heads) {
  const auto distance = [&](int head) { return std::abs(table.Line(head).baseline - table.Line(line).baseline); };
  return std::ranges::min_element(heads, {}, distance) - heads.begin();
}

}  // namespace

std::vector<int> FindFullRows(const PlacedLines& table, int headLines) {
  constexpr double kBeside = 0.5;      // between baselines, in font sizes
  constexpr double kMostUneven = 1.2;  // the widest distance, measured in the closest one
  std::vector<int> heads;
  for (int i = headLines; i < table.Lines(); ++i)
    if (table.Chunks(i).front().first == 0) heads.push_back(i);
  if (heads.size() < 2) return {};
  const auto beginsSmall = [&](int line) { return table.Chunks(line).front().chunk->startsSmall; };
  const auto beginsWithCapital = [&](int line) { return table.Chunks(line).front().chunk->startsWithCapital; };
  if (std::ranges::any_of(heads, beginsSmall) && std::ranges::any_of(heads, beginsWithCapital)) return {};

  double closest = 1e9;
  double widest = 0;
  for (size_t i = 1; i < heads.size(); ++i) {
    const double distance = table.Line(heads[i - 1]).baseline - table.Line(heads[i]).baseline;
    closest = std::min(closest, distance);
    widest = std::max(widest, distance);
    if (!HasRoomAbove(table, heads[i - 1], heads[i])) return {};
  }
  if (widest > kMostUneven * closest) return {};

  std::vector<int> rowOf(table.Lines());
  std::vector<std::set<int>> filled(heads.size());
  for (int i = headLines; i < table.Lines(); ++i) {
    const size_t row = FindRowOf(table, i, heads);
    const double offset = std::abs(table.Line(heads[row]).baseline - table.Line(i).baseline);
    if (offset > kBeside * table.Line(i).size) return {};
    rowOf[i] = static_cast<int>(row);
    for (const Placed& placed : table.Chunks(i))
      for (int column = placed.first; column <= placed.last; ++column) filled[row].insert(column);
  }
  const auto isFull = [&](const std::set<int>& row) { return static_cast<int>(row.size()) == table.Columns(); };
  return std::ranges::all_of(filled, isFull) ? rowOf : std::vector<int>();
}

}  // namespace host
