#include "platform/host/recognition/tables/table_headings.h"

#include <algorithm>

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

}  // namespace host
