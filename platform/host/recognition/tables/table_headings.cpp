#include "platform/host/recognition/tables/table_headings.h"

#include <algorithm>
#include <cmath>

namespace host {

namespace {

bool HasNumber(const ChunkLine& line) { return std::ranges::any_of(line.chunks, &TextChunk::IsNumber); }

/// Alone, in larger letters than the row below. The name of some rows of a table is no larger than they.
bool StandsOver(const ChunkLine& line, const ChunkLine& row) {
  constexpr double kLarger = 1.1;
  constexpr double kHair = 1;
  return line.chunks.size() == 1 && row.chunks.size() > 1 && line.size > kLarger * row.size &&
         line.chunks.front().box.left < row.chunks.front().box.left + kHair;
}

/// Words over numbers, or bold, or of another colour than what stands below. Row heads have a look of their own.
bool IsSetOff(const ChunkLine& line, const ChunkLine& row) {
  const TextChunk& last = row.chunks.back();
  if (HasNumber(line)) return false;
  return last.IsNumber() || std::ranges::all_of(line.chunks, [&last](const TextChunk& chunk) {
           return (chunk.isBold && !last.isBold) || chunk.color != last.color;
         });
}

/// Is there something that both say, at the same place?
bool Repeats(const ChunkLine& head, const ChunkLine& other) {
  constexpr float kHair = 0.5;
  return other.chunks.size() > 1 && std::ranges::any_of(head.chunks, [&](const TextChunk& one) {
           return std::ranges::any_of(other.chunks, [&](const TextChunk& same) {
             return AreSame(one, same) && std::abs(one.box.left - same.box.left) < kHair;
           });
         });
}

}  // namespace

std::vector<std::vector<ChunkLine>> PartAtHeading(const std::vector<ChunkLine>& lines, const TableArea& area) {
  constexpr double kCloser = 1.2;  // to its row than to the one above
  std::vector<std::vector<ChunkLine>::const_iterator> places;
  std::vector<ChunkLine> own;  // the line below the area too
  for (auto line = FirstBelow(lines, area.box.top); line != lines.end(); ++line) {
    ChunkLine part = Between(*line, area.box.left, area.box.right);
    if (part.chunks.empty()) continue;
    places.push_back(line);
    own.push_back(std::move(part));
    if (line->baseline < area.box.bottom) break;
  }
  for (size_t i = 0; i + 1 < own.size(); ++i) {
    if (!StandsOver(own[i], own[i + 1])) continue;
    // Below the heads of all columns, numbers go on with the table.
    const bool hasOwnHead = HasNumber(own.front()) || !HasNumber(own[i + 1]);
    if (i == 0 ||
        (hasOwnHead && own[i - 1].baseline - own[i].baseline > kCloser * (own[i].baseline - own[i + 1].baseline)))
      return {{lines.begin(), places[i]}, {places[i] + 1, lines.end()}};
  }
  return {};
}

std::vector<std::vector<ChunkLine>> PartAtNextHead(const std::vector<ChunkLine>& lines, const TableArea& area) {
  const std::vector<ChunkLine>& own = area.lines;
  if (own.size() < 3 || own.front().chunks.size() < 2 || !IsSetOff(own[0], own[1])) return {};
  for (size_t i = 2; i < own.size(); ++i) {
    // Below the last rule of the area, the rows may be in another one.
    const bool isHead = i + 1 < own.size() ? IsSetOff(own[i], own[i + 1]) : IsSetOff(own[i], own[1]);
    if (!isHead || !Repeats(own.front(), own[i])) continue;
    const auto place = FirstBelow(lines, own[i].baseline);
    return {{lines.begin(), place}, {place, lines.end()}};
  }
  return {};
}

}  // namespace host
