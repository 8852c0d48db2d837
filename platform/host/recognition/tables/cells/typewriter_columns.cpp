#include "platform/host/recognition/tables/cells/typewriter_columns.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

struct White {
  float left;
  float right;

  bool IsBetween(const FloatRect& before, const FloatRect& behind) const {
    return before.right <= left && behind.left >= right;
  }
};

/// Returns the white that no word of any line covers. Lines of dashes are no words.
std::vector<White> FindWhite(const PagePieces& page, const std::vector<ChunkLine>& lines) {
  std::vector<const TextPiece*> words;
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks)
      for (const int text : chunk.texts)
        if (HasLetterOrDigit(page.texts[text].text)) words.push_back(&page.texts[text]);
  std::ranges::sort(words, {}, [](const TextPiece* word) { return word->box.left; });
  std::vector<White> white;
  float end = words.empty() ? 0 : words.front()->box.right;
  for (const TextPiece* word : words) {
    if (word->box.left - end > kLetterGap * word->size) white.push_back({end, word->box.left});
    end = std::max(end, word->box.right);
  }
  return white;
}

/// Whether the white parts columns. Most lines are parted there already, and most have a word that begins right behind
/// it or ends right before it. Between the words of a wide cell there is white by chance.
bool PartsColumns(const White& white, const PagePieces& page, const std::vector<ChunkLine>& lines) {
  const auto isAtEdge = [&](int text) {
    const TextPiece& word = page.texts[text];
    return std::min(std::abs(word.box.left - white.right), std::abs(word.box.right - white.left)) <
           kLetterGap * word.size;
  };
  const auto hasWordAtEdge = [&](const TextChunk& chunk) { return std::ranges::any_of(chunk.texts, isAtEdge); };
  const auto parts = [&](const TextChunk& a, const TextChunk& b) { return white.IsBetween(a.box, b.box); };
  std::ptrdiff_t parted = 0, aligned = 0;
  for (const ChunkLine& line : lines) {
    parted += std::ranges::adjacent_find(line.chunks, parts) != line.chunks.end();
    aligned += std::ranges::any_of(line.chunks, hasWordAtEdge);
  }
  return 2 * std::min(parted, aligned) > std::ssize(lines);
}

}  // namespace

void PartTypewriterColumns(const PagePieces& page, const TableRules& rules, std::vector<ChunkLine>* lines) {
  const auto isFixed = [](const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::isFixed); };
  if (!std::ranges::all_of(*lines, isFixed)) return;
  std::vector<White> white = FindWhite(page, *lines);
  std::erase_if(white, [&](const White& place) { return !PartsColumns(place, page, *lines); });
  const ChunkReader reader(page, rules);
  const auto isCut = [&](int before, int behind) {
    const auto cuts = [&](const White& place) {
      return place.IsBetween(page.texts[before].box, page.texts[behind].box);
    };
    return std::ranges::any_of(white, cuts);
  };
  for (ChunkLine& line : *lines) {
    std::vector<TextChunk> chunks;
    for (TextChunk& chunk : line.chunks) {
      const std::span<const int> texts(chunk.texts);
      size_t first = 0;
      for (size_t i = 1; i < texts.size(); ++i) {
        if (!isCut(texts[i - 1], texts[i])) continue;
        chunks.push_back(reader.Chunk(texts.subspan(first, i - first)));
        first = i;
      }
      chunks.push_back(first == 0 ? std::move(chunk) : reader.Chunk(texts.subspan(first)));
    }
    line.chunks = std::move(chunks);
  }
}

}  // namespace host
