#include "platform/host/recognition/tables/areas/corner_heads.h"

#include <algorithm>
#include <cmath>

#include "platform/interface/hair.h"

namespace host {

namespace {

/// How far a heading may stand above the next line, measured in the distance between that and the one below.
constexpr double kWidestPitch = 1.2;

double Middle(const FloatRect& box) { return (box.left + box.right) / 2; }

/// Whether the group stands in the middle of the headings. Elsewhere it is a title, which may have its place from the
/// page.
bool IsInMiddle(const FloatRect& group, const ChunkLine& heads) {
  constexpr double kOffCentre = 0.7;  // of the size
  return std::abs(Middle(group) - Middle(BoxOf(heads))) < kOffCentre * heads.size;
}

bool IsBold(const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::isBold); }

/// Returns where the names of the rows end; 0 when the first line has text over them.
double EndOfNames(const TableArea& area) {
  const double begin = area.lines.front().chunks.front().box.left;
  double end = 0;
  for (const ChunkLine& row : area.lines)
    if (row.chunks.size() > 1 && row.chunks.front().box.left < begin)
      end = std::max<double>(end, row.chunks.front().box.right);
  return end < begin ? end : 0;
}

/// Finds the only heading of a table with two columns, right above its values. Below a letterhead, the numbers of an
/// invoice have the place and the date there, in the same print.
void FindHeadOfValues(const std::vector<ChunkLine>& lines, TableArea* area) {
  const ChunkLine& row = area->lines.front();
  const double pitch = row.baseline - area->lines[1].baseline;
  const auto below = FirstBelow(lines, row.baseline + row.size / 2);
  if (below == lines.begin() || !row.chunks.back().IsNumber() ||
      std::ranges::any_of(area->lines, [](const ChunkLine& line) { return line.chunks.size() > 2; }))
    return;
  const ChunkLine& above = *std::prev(below);
  const TextChunk& head = above.chunks.front();
  if (above.chunks.size() == 1 && above.baseline - row.baseline < kWidestPitch * pitch && !head.isProse &&
      head.isBold && !row.chunks.back().isBold && !head.startsSmall && head.size < row.size + kHair &&
      head.box.left > row.chunks.front().box.right && AreAligned(head.box, row.chunks.back().box))
    area->cornerHeads = {above};
}

}  // namespace

void FindCornerHeads(const std::vector<ChunkLine>& lines, TableArea* area) {
  const ChunkLine& heads = area->lines.front();
  if (area->lines.size() < 2 || heads.chunks.size() < 2) return;
  const double names = EndOfNames(*area);
  if (names == 0) return FindHeadOfValues(lines, area);
  const double highest = heads.baseline + kWidestPitch * (heads.baseline - area->lines[1].baseline);
  std::vector<ChunkLine> above;
  std::vector<FloatRect> groups;
  int named = 0;
  for (auto line = FirstBelow(lines, heads.baseline + heads.size / 2); line != lines.begin();) {
    ChunkLine part = Between(*--line, area->box.left, area->box.right);
    if (part.chunks.empty()) continue;
    if (part.baseline > highest) break;
    if (IsBold(part) != IsBold(heads) || HasProse(part) || part.chunks.size() < line->chunks.size()) return;
    for (const TextChunk& chunk : part.chunks) {
      if (chunk.endsInColon || chunk.startsSmall || chunk.size > heads.size + kHair) return;
      if (chunk.box.left > names)
        groups.push_back(chunk.box);
      else
        ++named;
    }
    above.push_back(std::move(part));
  }
  if (groups.empty() || 2 * groups.size() > heads.chunks.size() || named > 1) return;
  if (named == 0 && !IsInMiddle(groups.front(), heads)) return;
  area->cornerHeads = std::move(above);
}

}  // namespace host
