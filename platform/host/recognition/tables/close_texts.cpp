#include "platform/host/recognition/tables/close_texts.h"

#include <algorithm>
#include <span>
#include <utility>

#include "platform/host/recognition/tables/placed_lines.h"

namespace host {

namespace {

/// Does the text stand as most entries of some column?
bool StandsInColumn(const PlacedLines& table, const TextChunk& part) {
  constexpr double kMost = 0.6;
  constexpr int kFewest = 3;
  int entries = 0;
  int aligned = 0;
  for (const std::vector<Placed>& row : table.Chunks())
    for (const Placed& placed : row) {
      if (placed.first != placed.last || placed.chunk->box.left > part.box.right ||
          placed.chunk->box.right < part.box.left)
        continue;
      ++entries;
      aligned += AreAligned(*placed.chunk, part);
    }
  return aligned >= kFewest && aligned > kMost * entries;
}

}  // namespace

void PartCloseTexts(const PagePieces& page, const TableRules& rules, TableArea* area) {
  const PlacedLines table(*area, rules);
  if (table.Chunks().empty()) return;
  const ChunkReader reader(page, rules);
  const auto read = [&reader](std::span<const int> texts) {
    return reader.Lines({texts.begin(), texts.end()}).front().chunks.front();
  };
  std::vector<ChunkLine> lines = area->lines;
  for (int i = 0; i < table.Lines(); ++i) {
    std::vector<TextChunk> chunks;
    for (const Placed& placed : table.Chunks(i)) {
      chunks.push_back(*placed.chunk);
      if (placed.first == placed.last) continue;
      std::span<const int> texts(placed.chunk->texts);
      for (size_t next = 1; next < texts.size(); ++next) {
        if (Touch(page.texts[texts[next - 1]], page.texts[texts[next]])) continue;
        TextChunk left = read(texts.first(next));
        TextChunk right = read(texts.subspan(next));
        if (!StandsInColumn(table, left) || !StandsInColumn(table, right)) continue;
        chunks.back() = std::move(left);
        chunks.push_back(std::move(right));
        texts = texts.subspan(next);
        next = 0;
      }
    }
    lines[i].chunks = std::move(chunks);
  }
  area->lines = std::move(lines);
}

}  // namespace host
