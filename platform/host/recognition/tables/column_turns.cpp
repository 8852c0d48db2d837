#include "platform/host/recognition/tables/column_turns.h"

#include <algorithm>

namespace host {

namespace {

struct Turn {
  int first;
  int last;
  double left;
  double right;
};

/// The columns of each turn; none when some have more than others.
std::vector<Turn> FindTurns(const std::vector<Placed>& row) {
  std::vector<Turn> turns;
  auto first = row.begin();  // of the last turn
  for (auto heading = row.begin(); heading != row.end(); ++heading) {
    const auto isSame = [heading](const Placed& other) { return AreSame(*other.chunk, *heading->chunk); };
    if (std::ranges::count_if(row, isSame) < 2) continue;
    if (!turns.empty() && heading->first == turns.back().last + 1 && std::none_of(first, heading, isSame)) {
      turns.back().last = heading->last;
      turns.back().right = heading->chunk->box.right;
      continue;
    }
    turns.push_back({heading->first, heading->last, heading->chunk->box.left, heading->chunk->box.right});
    first = heading;
  }
  const auto isEven = [&turns](const Turn& turn) {
    return turn.last > turn.first && turn.last - turn.first == turns.front().last - turns.front().first;
  };
  return std::ranges::all_of(turns, isEven) ? turns : std::vector<Turn>();
}

/// The row with the columns of each turn for the heading above it; nothing unless each turn has one of its own.
std::vector<Placed> PlaceOver(const std::vector<Turn>& turns, std::vector<Placed> row) {
  std::vector<const TextChunk*> headings;
  for (const Turn& turn : turns)
    for (Placed& placed : row) {
      const double centre = (placed.chunk->box.left + placed.chunk->box.right) / 2;
      if (centre < turn.left || centre > turn.right) continue;
      if (std::ranges::any_of(headings, [&](const TextChunk* other) { return AreSame(*other, *placed.chunk); }))
        return {};
      headings.push_back(placed.chunk);
      placed.first = turn.first;
      placed.last = turn.last;
    }
  return headings.size() == turns.size() ? row : std::vector<Placed>();
}

std::vector<Placed> Numbered(const ChunkLine& line) {
  std::vector<Placed> row;
  for (const TextChunk& chunk : line.chunks) {
    const int column = static_cast<int>(row.size());
    row.push_back({&chunk, column, column});
  }
  return row;
}

}  // namespace

std::vector<std::vector<Placed>> PlaceOverTurns(const PlacedLines& table, int headLines) {
  std::vector<std::vector<Placed>> lines(headLines);
  for (int below = headLines - 1; below > 0; --below) {
    const std::vector<Turn> turns = FindTurns(table.Chunks(below));
    if (turns.empty()) continue;
    for (int line = 0; line < below; ++line) lines[line] = PlaceOver(turns, table.Chunks(line));
    break;
  }
  return lines;
}

bool HeadsTurns(const ChunkLine& above, const ChunkLine& below) {
  const std::vector<Turn> turns = FindTurns(Numbered(below));
  return !turns.empty() && !PlaceOver(turns, Numbered(above)).empty();
}

}  // namespace host
