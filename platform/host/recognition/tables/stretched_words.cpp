/*
 * Joins neighbouring chunks of a line when together they span the same width as one chunk
 * elsewhere on the page. The boxes of all chunks are gathered first and sorted by their left
 * edges, so that those beginning at a given place are found by binary search. Each line is then
 * rebuilt from left to right.
 */
#include "platform/host/recognition/tables/stretched_words.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace host {

namespace {

constexpr float kOnePlace = 0.5;

class WordJoiner {
 public:
  explicit WordJoiner(const std::vector<ChunkLine>& lines) {
    for (const ChunkLine& line : lines)
      for (const TextChunk& chunk : line.chunks) boxes_.push_back(chunk.box);
    std::ranges::sort(boxes_, {}, &FloatRect::left);
  }

  /// Behind the last of the words that go on from the chunk; the next one, when none does.
  size_t EndOfCell(const std::vector<TextChunk>& chunks, size_t first) const {
    size_t end = first + 1;
    // If another line has a chunk from 100 to 200, chunks from 100 to 130 and 150 to 200 become
    // one cell. `end` only grows, so the widest match wins.
    for (const FloatRect& full : BeginningAt(chunks[first].box.left))
      for (size_t last = end; last < chunks.size() && chunks[last].box.left < full.right; ++last)
        if (std::abs(chunks[last].box.right - full.right) < kOnePlace && AreWords(chunks, first, last)) end = last + 1;
    return end;
  }

 private:
  std::ranges::subrange<std::vector<FloatRect>::const_iterator> BeginningAt(float left) const {
    return {std::ranges::lower_bound(boxes_, left - kOnePlace, {}, &FloatRect::left),
            std::ranges::upper_bound(boxes_, left + kOnePlace, {}, &FloatRect::left)};
  }

  /// Where others begin, too, a column does.
  bool AreWords(const std::vector<TextChunk>& chunks, size_t first, size_t last) const {
    // The first chunk isn't tested. The box of each later one is itself in the list, so a second
    // box means that another chunk begins there.
    for (size_t i = first + 1; i <= last; ++i)
      if (chunks[i].isParted || chunks[i].IsNumber() || BeginningAt(chunks[i].box.left).size() > 1) return false;
    return true;
  }

  std::vector<FloatRect> boxes_;  // from left to right
};

}  // namespace

void JoinStretchedWords(std::vector<ChunkLine>* lines) {
  // Holds copies of the boxes, so joining one line doesn't change what the next is compared with.
  const WordJoiner joiner(*lines);
  for (ChunkLine& line : *lines) {
    std::vector<TextChunk> joined;
    for (size_t i = 0, end = 0; i < line.chunks.size(); i = end) {
      end = joiner.EndOfCell(line.chunks, i);
      joined.push_back(line.chunks[i]);
      for (size_t word = i + 1; word < end; ++word) joined.back().Append(line.chunks[word]);
    }
    line.chunks = std::move(joined);
  }
}

}  // namespace host
