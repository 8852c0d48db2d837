#include "platform/host/recognition/tables/areas/aligned_lines.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

bool IsStretched(const ChunkLine& line, size_t fewestWords) {
  constexpr double kOneGap = 0.1;  // of the size
  if (line.chunks.size() < fewestWords) return false;
  const auto gap = [&line](size_t i) { return line.chunks[i].box.left - line.chunks[i - 1].box.right; };
  int letters = line.chunks[0].letters - line.chunks[0].digits;
  for (size_t i = 1; i < line.chunks.size(); ++i) {
    if (std::abs(gap(i) - gap(1)) > kOneGap * line.size) return false;
    letters += line.chunks[i].letters - line.chunks[i].digits;
  }
  return letters > 0;
}

bool BeginsHeadings(const ChunkLine& above, const ChunkLine& line) {
  if (above.chunks.size() > line.chunks.size()) return false;
  const auto goesOn = [&line](const TextChunk& chunk) {
    const auto isBelow = [&chunk](const TextChunk& other) {
      return other.box.left < chunk.box.right && other.box.right > chunk.box.left;
    };
    const auto below = std::ranges::find_if(line.chunks, isBelow);
    return below != line.chunks.end() && std::none_of(below + 1, line.chunks.end(), isBelow) &&
           AreAligned(below->box, chunk.box) && below->isBold == chunk.isBold && !chunk.IsNumber();
  };
  return std::ranges::all_of(above.chunks, goesOn);
}

AlignedLines::AlignedLines(size_t first, const ChunkLine& line)
    : first_(first), last_(first), rows_(1), size_(line.size), white_(line), box_(BoxOf(line)) {}

bool AlignedLines::Add(size_t number, const ChunkLine& line) {
  const WhiteStrips white = white_.With(line);
  const FloatRect box = BoxOf(line);
  if (!white.HasBetween(std::max(box.left, box_.left), std::min(box.right, box_.right))) return false;
  white_ = white;
  box_ = Union(box_, box);
  last_ = number;
  ++rows_;
  return true;
}

bool AlignedLines::GoesOnBesideNames(const ChunkLine& line) const {
  const ChunkLine part = Between(line, box_.left, box_.right);
  return !part.chunks.empty() && part.chunks.front().box.left > box_.left + line.size && !part.chunks.front().isFixed &&
         IsInColumn(part);
}

bool AlignedLines::IsCrossedBy(const ChunkLine& line) const {
  constexpr double kDeepestIndent = 3;  // of the size
  constexpr size_t kFewestWords = 3;
  constexpr double kNote = 0.9;  // of the size of the rows
  const FloatRect box = BoxOf(line);
  // A text that begins left of the first column and ends in another one stands in no column.
  if (rows_ > 1 && line.chunks.size() == 1 && box.left < box_.left - line.size && !IsInColumn(line)) return true;
  // A note in smaller letters may end a little before the last column does.
  const double end = box_.right - (line.size < kNote * size_ ? line.size : 0);
  if (rows_ < 2 || box.left > box_.left + kDeepestIndent * line.size || box.right < end) return false;
  // A line with a text that begins where a column does is a row. The words of a sentence hardly begin there.
  const auto isEntry = [this](const TextChunk& chunk) { return white_.EndAt(chunk.box.left); };
  if (std::any_of(line.chunks.begin() + 1, line.chunks.end(), isEntry)) return false;
  const double blank = WhiteStrips(line).Widest();
  return (blank < kJustifiedSpace * line.size || IsStretched(line, kFewestWords)) && 2 * blank < white_.Widest() &&
         std::ranges::none_of(line.chunks, &TextChunk::IsNumber);
}

}  // namespace host
