#include "platform/host/recognition/tables/spreadsheets/spreadsheet_cells.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/content/frame.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"

namespace host {

namespace {

const Frame* FrameOf(const TextPiece& piece) { return piece.object->state->frame.get(); }

/// Whether both texts are parts of one cell. A cell is cut off at its own edges, and painted in one go.
bool AreOneCell(const PagePieces& page, int first, int second) {
  const TextPiece& before = page.texts[first];
  const TextPiece& next = page.texts[second];
  if (second != first + 1 || !Frame::AreSame(FrameOf(before), FrameOf(next))) return false;
  if (!HasBlankBetween(before, next)) return Touch(before, next);
  // The sign of a currency may stand at the left edge, with many blanks behind it.
  return before.object == next.object || std::abs(next.box.left - before.box.right) < kWidestSpace * next.size;
}

/// Returns the visible part of the text. It is empty for a word that has no room in its cell.
FloatRect SeenBox(const PagePieces& page, const TextPiece& piece) {
  const Frame* frame = FrameOf(piece);
  if (!frame || !frame->isClipped) return piece.box;
  const FloatRect seen = Common(piece.box, page.turn.Box(frame->clipBox));
  return HasArea(seen) ? seen : FloatRect();
}

TextChunk CellOf(const PagePieces& page, const ChunkReader& reader, const std::vector<int>& texts) {
  TextChunk cell = reader.Chunk(texts);
  FloatRect seen;
  for (const int text : texts) seen = Union(seen, SeenBox(page, page.texts[text]));
  if (HasArea(seen)) cell.box = seen;
  return cell;
}

}  // namespace

std::vector<ChunkLine> CellsOfSpreadsheet(const PagePieces& page, const TableRules& rules,
                                          const std::vector<ChunkLine>& lines) {
  const ChunkReader reader(page, rules);
  std::vector<ChunkLine> all = lines;
  for (ChunkLine& line : all) {
    std::vector<int> texts;
    for (const TextChunk& chunk : line.chunks) texts.insert(texts.end(), chunk.texts.begin(), chunk.texts.end());
    std::ranges::sort(texts);
    std::vector<std::vector<int>> cells;
    for (const int text : texts) {
      if (cells.empty() || !AreOneCell(page, cells.back().back(), text)) cells.emplace_back();
      cells.back().push_back(text);
    }
    line.chunks.clear();
    for (const std::vector<int>& cell : cells) line.chunks.push_back(CellOf(page, reader, cell));
    std::ranges::sort(line.chunks, {}, [](const TextChunk& chunk) { return chunk.box.left; });
  }
  return all;
}

double PitchOf(const std::vector<ChunkLine>& lines, double share) {
  if (lines.size() < 2) return 0;
  std::vector<double> distances;
  for (size_t i = 1; i < lines.size(); ++i)
    distances.push_back((lines[i - 1].baseline - lines[i].baseline) / lines[i].size);
  std::ranges::sort(distances);
  return distances[static_cast<size_t>(share * (distances.size() - 1))];
}

bool FollowsInPainting(const TextChunk& first, const TextChunk& second) {
  return std::ranges::min(second.texts) == std::ranges::max(first.texts) + 1;
}

}  // namespace host
