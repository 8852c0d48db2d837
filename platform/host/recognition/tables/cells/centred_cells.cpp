#include "platform/host/recognition/tables/cells/centred_cells.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/tables/chunks/painted_rows.h"

namespace host {

namespace {

bool Overlap(const ChunkLine& line, const ChunkLine& other) {
  return std::ranges::any_of(line.chunks, [&other](const TextChunk& chunk) {
    return std::ranges::any_of(other.chunks, [&chunk](const TextChunk& next) {
      return next.box.left < chunk.box.right && next.box.right > chunk.box.left;
    });
  });
}

/// Whether words of the upper line go on alone in the lower one. Numerators stand over denominators, too, and the
/// labels of a board over each other, but these are no such words.
bool GoesOnAlone(const ChunkLine& upper, const ChunkLine& lower) {
  constexpr double kFlush = 0.5;
  constexpr int kMostSigns = 2;
  const auto hasWords = [](const TextChunk& chunk) { return chunk.letters > kMostSigns && !chunk.IsNumber(); };
  const TextChunk& next = lower.chunks.front();
  return lower.chunks.size() == 1 && std::ranges::any_of(upper.chunks, [&](const TextChunk& chunk) {
           return (hasWords(chunk) || hasWords(next)) && std::abs(next.box.left - chunk.box.left) < kFlush;
         });
}

/// Whether the line is half a line from both neighbours and was painted with them. Nothing else may be near in its own
/// columns, for the columns of a page have their lines beside each other by chance.
bool IsCentred(const std::vector<ChunkLine>& lines, size_t number) {
  // Both are in font sizes.
  constexpr double kHalfLine = 0.85;
  constexpr double kNear = 1.6;
  const ChunkLine& line = lines[number];
  const auto distance = [&line](const ChunkLine& other) {
    return std::abs(other.baseline - line.baseline) / line.size;
  };
  if (distance(lines[number - 1]) > kHalfLine || distance(lines[number + 1]) > kHalfLine ||
      !GoesOnAlone(lines[number - 1], lines[number + 1]) || !ArePaintedAsOne({&lines[number - 1], 3}))
    return false;
  for (size_t i = number; i-- > 0 && distance(lines[i]) < kNear;)
    if (Overlap(lines[i], line)) return false;
  for (size_t i = number + 1; i < lines.size() && distance(lines[i]) < kNear; ++i)
    if (Overlap(lines[i], line)) return false;
  return true;
}

}  // namespace

void PutCentredCellsInRows(std::vector<ChunkLine>* lines) {
  for (size_t i = 1; i + 1 < lines->size(); ++i) {
    if (!IsCentred(*lines, i)) continue;
    ChunkLine& row = (*lines)[i - 1];
    for (TextChunk& cell : (*lines)[i].chunks) {
      cell.baseline = row.baseline;
      row.chunks.push_back(std::move(cell));
    }
    std::ranges::sort(row.chunks, {}, [](const TextChunk& chunk) { return chunk.box.left; });
    lines->erase(lines->begin() + i);
  }
}

}  // namespace host
