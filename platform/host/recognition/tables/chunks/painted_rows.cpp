/*
 * Judges the order of painting by the indexes of the texts alone: neither function looks at
 * positions, and both rely on chunks that hold at least one text.
 */
#include "platform/host/recognition/tables/chunks/painted_rows.h"

#include <algorithm>
#include <limits>

namespace host {

std::vector<bool> FindLinesPaintedLater(const std::vector<ChunkLine>& lines) {
  // Entry i holds the least index from line i to the end; a scanned chunk makes it -1, which no
  // `last` is below.
  std::vector<int> firstBelow(lines.size() + 1, std::numeric_limits<int>::max());
  for (size_t i = lines.size(); i-- > 0;) {
    firstBelow[i] = firstBelow[i + 1];
    for (const TextChunk& chunk : lines[i].chunks)
      firstBelow[i] = std::min(firstBelow[i], chunk.isScanned ? -1 : std::ranges::min(chunk.texts));
  }
  std::vector<bool> areLater;
  int last = -1;
  for (size_t i = 0; i < lines.size(); ++i) {
    areLater.push_back(i > 0 && last < firstBelow[i]);
    for (const TextChunk& chunk : lines[i].chunks) last = std::max(last, std::ranges::max(chunk.texts));
  }
  return areLater;
}

bool ArePaintedAsOne(std::span<const ChunkLine> lines) {
  int first = std::numeric_limits<int>::max();
  int last = 0;
  int texts = 0;
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks) {
      const auto [least, most] = std::ranges::minmax(chunk.texts);
      first = std::min(first, least);
      last = std::max(last, most);
      texts += static_cast<int>(chunk.texts.size());
    }
  // Texts 4, 5, 6 pass as 2 < 3; 4, 5, 7 fail as 3 < 3.
  return last - first < texts;
}

}  // namespace host
