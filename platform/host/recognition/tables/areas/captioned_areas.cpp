#include "platform/host/recognition/tables/areas/captioned_areas.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace host {

namespace {

/// Returns the parts of the area above and below the captions within it. No table goes on behind a caption, though the
/// next one may have the same columns.
std::vector<TableArea> PartedAt(const std::vector<FloatRect>& captions, const TableArea& area) {
  constexpr size_t kFewestLines = 2;
  std::vector<TableArea> parts;
  for (const ChunkLine& line : area.lines) {
    const auto isAbove = [&](const FloatRect& caption) {
      return AreStacked(caption, area.box) && caption.bottom > line.baseline &&
             caption.top < parts.back().lines.back().baseline;
    };
    if (parts.empty() || std::ranges::any_of(captions, isAbove)) parts.emplace_back();
    parts.back().AddBelow(line);
  }
  if (parts.size() == 1) return {area};
  std::erase_if(parts, [](const TableArea& part) { return part.lines.size() < kFewestLines; });
  return parts;
}

/// Whether one of the captions stands right above or below the area, with nothing else closer to it.
bool HasCaption(const TableArea& area, const std::vector<FloatRect>& captions, const std::vector<ChunkLine>& lines) {
  constexpr double kFarthest = 2.5;  // of the size
  return std::ranges::any_of(captions, [&](const FloatRect& caption) {
    const float gap = Gap(caption, area.box);
    const auto isCloser = [&](const TextChunk& chunk) {
      return AreStacked(caption, chunk.box) && Gap(caption, chunk.box) < gap;
    };
    return AreStacked(caption, area.box) && gap < kFarthest * area.lines.front().size &&
           std::ranges::none_of(lines,
                                [&](const ChunkLine& line) { return std::ranges::any_of(line.chunks, isCloser); });
  });
}

}  // namespace

void ReadCaptions(const std::vector<FloatRect>& captions, const std::vector<ChunkLine>& lines,
                  std::vector<TableArea>* areas) {
  if (captions.empty()) return;
  std::vector<TableArea> parted;
  for (const TableArea& area : *areas) std::ranges::move(PartedAt(captions, area), std::back_inserter(parted));
  *areas = std::move(parted);
  for (TableArea& area : *areas) area.isNamed = HasCaption(area, captions, lines);
}

}  // namespace host
