#include "platform/host/recognition/tables/areas/close_texts.h"

#include <algorithm>
#include <map>
#include <span>
#include <utility>

#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

namespace {

/// Whether a text from `left` to `right` begins, ends or has its middle where most entries of some column do.
bool StandsInColumn(const PlacedLines& table, float left, float right) {
  constexpr double kMost = 0.6;
  constexpr int kFewest = 3;
  constexpr int kEnough = 50;  // lines to look at
  int entries = 0;
  int aligned = 0;
  for (int i = 0; i < std::min(table.Lines(), kEnough); ++i)
    for (const Placed& placed : table.Chunks(i)) {
      const FloatRect& box = placed.chunk->box;
      if (placed.first != placed.last || box.left > right || box.right < left) continue;
      ++entries;
      aligned += AreAligned(box, {left, 0, right, 0});
    }
  return aligned >= kFewest && aligned > kMost * entries;
}

}  // namespace

void PartCloseTexts(const PagePieces& page, const TableRules& rules, TableArea* area) {
  const PlacedLines table(*area, rules);
  if (table.Chunks().empty()) return;
  const ChunkReader reader(page, rules);
  std::map<int, std::vector<TextChunk>> parted;  // by line
  for (int i = 0; i < table.Lines(); ++i) {
    if (table.Line(i).IsHead()) continue;
    std::vector<TextChunk> chunks;
    for (const Placed& placed : table.Chunks(i)) {
      chunks.push_back(*placed.chunk);
      std::span<const int> texts(placed.chunk->texts);
      for (size_t next = 1; placed.first < placed.last && next < texts.size(); ++next) {
        const TextPiece& before = page.texts[texts[next - 1]];
        const TextPiece& behind = page.texts[texts[next]];
        if (Touch(before, behind) || !StandsInColumn(table, page.texts[texts.front()].box.left, before.box.right) ||
            !StandsInColumn(table, behind.box.left, placed.chunk->box.right))
          continue;
        chunks.back() = reader.Chunk(texts.first(next));
        texts = texts.subspan(next);
        chunks.push_back(reader.Chunk(texts));
        next = 0;
      }
    }
    if (chunks.size() > table.Chunks(i).size()) parted[i] = std::move(chunks);
  }
  // Where half of the lines would be parted, they are sentences below headings, with blanks where the numbers of the
  // headings end.
  if (2 * std::ssize(parted) >= table.Lines()) return;
  for (auto& [line, chunks] : parted) area->lines[line].chunks = std::move(chunks);
}

}  // namespace host
