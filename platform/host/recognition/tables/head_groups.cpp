#include "platform/host/recognition/tables/head_groups.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace host {

namespace {

constexpr float kFlush = 1;

/// How far the heading is from the end or the middle of those below it. Their columns may be as wide as they are, or
/// all alike.
float ShiftOf(const Placed& heading, const Placed& first, const Placed& last) {
  const auto middle = [](const Placed& placed) { return (placed.chunk->box.left + placed.chunk->box.right) / 2; };
  const float ofAll = (first.chunk->box.left + last.chunk->box.right) / 2;
  const float ofColumns = (middle(first) + middle(last)) / 2;
  return std::min({std::abs(middle(heading) - ofAll), std::abs(middle(heading) - ofColumns),
                   std::abs(heading.chunk->box.right - last.chunk->box.right)});
}

using Headings = std::vector<Placed>;

/// The end of the headings from `first` on that the heading stands over: in their middle, where they end, or where they
/// begin, up to the next one. The beginning when it stands over none.
Headings::const_iterator EndOfGroup(const Headings& row, Headings::const_iterator heading, const Headings& below,
                                    Headings::const_iterator first) {
  constexpr double kOffCentre = 0.7;  // of the size
  const FloatRect& box = heading->chunk->box;
  const auto next = heading + 1;
  if (std::abs(box.left - first->chunk->box.left) < kFlush) {
    if (next == row.end()) return below.end();
    return std::find_if(first + 1, below.end(),
                        [next](const Placed& other) { return other.chunk->box.right > next->chunk->box.left; });
  }
  const auto last = std::ranges::min_element(first, below.end(), {},
                                             [&](const Placed& other) { return ShiftOf(*heading, *first, other); });
  return ShiftOf(*heading, *first, *last) < kOffCentre * heading->chunk->size ? last + 1 : first;
}

/// Gives each heading of the row the columns of those below it. Answers how many of these stand under none.
size_t PlaceOver(const Headings& below, Headings* row) {
  size_t headless = below.size();
  auto first = below.begin();
  for (auto heading = row->begin(); heading != row->end(); ++heading)
    for (auto start = first; start != below.end() && start->chunk->box.left < heading->chunk->box.right; ++start) {
      const auto end = EndOfGroup(*row, heading, below, start);
      if (end == start) continue;
      heading->first = start->first;
      heading->last = (end - 1)->last;
      headless -= end - start;
      first = end;
      break;
    }
  return headless;
}

bool Overlap(const Placed& a, const Placed& b) {
  return a.chunk->box.left < b.chunk->box.right && a.chunk->box.right > b.chunk->box.left;
}

/// Has each of the headings another one right below it? Then they may be the first lines of these, unless others come
/// again beside them, such as "Plan" in "Plan, Actual, Plan, Actual".
bool MayGoOn(const Headings& row, const Headings& below) {
  const auto comesAgain = [&](const Placed& heading) {
    const auto isSame = [&heading](const Placed& other) { return AreSame(*other.chunk, *heading.chunk); };
    return std::ranges::count_if(below, isSame) > 1 &&
           std::ranges::none_of(row, [&heading](const Placed& above) { return Overlap(above, heading); });
  };
  if (std::ranges::any_of(below, comesAgain)) return false;
  return std::ranges::all_of(row, [&below](const Placed& heading) {
    const auto isBelow = [&heading](const Placed& other) { return Overlap(heading, other); };
    const auto first = std::ranges::find_if(below, isBelow);
    return first != below.end() && std::none_of(first + 1, below.end(), isBelow) &&
           AreAligned(heading.chunk->box, first->chunk->box);
  });
}

Headings CountedPlaces(const ChunkLine& line) {
  Headings row;
  for (const TextChunk& chunk : line.chunks) {
    const int column = static_cast<int>(row.size());
    row.push_back({&chunk, column, column});
  }
  return row;
}

}  // namespace

std::vector<std::vector<Placed>> PlaceOverGroups(const PlacedLines& table, int headLines) {
  // In font sizes.
  constexpr double kNextLine = 0.85;
  constexpr double kNextCell = 1.7;
  std::vector<Headings> lines;
  for (int line = 0; line < headLines; ++line) lines.push_back(table.Chunks(line));
  Headings open;  // the headings that have none above them yet
  for (int line = headLines - 1; line >= 0; --line) {
    Headings& row = lines[line];
    Headings below;
    double distance = std::numeric_limits<double>::max();  // to the next one
    for (const Placed& other : open) {
      const double up = (table.Line(line).baseline - other.chunk->baseline) / other.chunk->size;
      if (other.first == 0 || up < kNextLine) continue;
      below.push_back(other);
      distance = std::min(distance, up);
    }
    const std::vector<int>& rows = table.Area().rows;  // of a sheet
    if (!rows.empty() && rows[line] == rows[headLines - 1]) below.clear();
    if (distance > kNextCell || !MayGoOn(row, below) || table.HasRuleBetween(line, headLines - 1, 1, 1))
      PlaceOver(below, &row);
    std::erase_if(open, [&row](const Placed& other) {
      return std::ranges::any_of(
          row, [&other](const Placed& one) { return other.first <= one.last && one.first <= other.last; });
    });
    open.insert(open.end(), row.begin(), row.end());
    std::ranges::sort(open, {}, &Placed::first);
  }
  return lines;
}

bool HeadsGroups(const ChunkLine& above, const ChunkLine& below) {
  const auto isBold = [](const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::isBold); };
  const auto isWord = [](const TextChunk& chunk) { return chunk.letters + chunk.digits > 0; };
  if (std::ranges::any_of(above.chunks, &TextChunk::startsSmall) || !std::ranges::all_of(below.chunks, isWord))
    return false;
  Headings row = CountedPlaces(below);
  Headings headings = CountedPlaces(above);
  if (above.chunks.size() < 2 || above.chunks.size() >= row.size() || isBold(above) != isBold(below)) return false;
  if (PlaceOver(row, &headings) == 0) return true;
  row.erase(row.begin());  // it heads the names of the rows
  return PlaceOver(row, &headings) == 0;
}

}  // namespace host
