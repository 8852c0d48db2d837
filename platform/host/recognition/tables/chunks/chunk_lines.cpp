#include "platform/host/recognition/tables/chunks/chunk_lines.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

// How far letters reach above and below the baseline, in font sizes.
constexpr double kLineAscent = 0.75;
constexpr double kLineDescent = 0.22;

/// How far text may reach over the edge of its column, in points.
constexpr double kCellOverhang = 1;

/// Whether the field is a check box right in front of the words.
bool IsCheckBoxOf(const TextChunk& chunk, const ChunkLine& line, const FloatRect& field) {
  // Both are in font sizes.
  constexpr double kWidest = 2.5;
  constexpr double kFarthest = 1.5;
  return field.right - field.left < kWidest * line.size && field.bottom < line.top && field.top > line.baseline &&
         field.left < chunk.box.left && chunk.box.left - field.right < kFarthest * line.size;
}

}  // namespace

void TextChunk::Append(const TextChunk& next) {
  AddToHash(next.hash);
  box = Union(box, next.box);
  texts.insert(texts.end(), next.texts.begin(), next.texts.end());
  // An amount stays one when only signs follow, such as that of a currency.
  wording.isAmount &= next.letters + next.digits == 0;
  letters += next.letters;
  digits += next.digits;
  heard.Add(next.heard);
  wording.hasLongWords |= next.wording.hasLongWords;
  wording.hasFormulaSigns |= next.wording.hasFormulaSigns;
}

void ChunkLine::SetPlace(double atBaseline, double inSize) {
  baseline = atBaseline;
  size = inSize;
  top = baseline + kLineAscent * size;
  bottom = baseline - kLineDescent * size;
}

void ChunkLine::SetByChunks() {
  constexpr int kFewest = 3;  // signs alone may be raised or lowered
  const auto lengthOf = [](const TextChunk& chunk) { return chunk.letters + chunk.digits; };
  if (chunks.empty()) return;
  const TextChunk& longest = *std::ranges::max_element(chunks, {}, lengthOf);
  if (lengthOf(longest) < kFewest) return;
  SetPlace(longest.baseline, longest.size);
}

bool IsWrapped(const TextChunk& above, const TextChunk& below, double width, double size) {
  constexpr double kFull = 0.97;
  return above.Width() + kNarrowestSpace * size + below.firstWord > kFull * width;
}

bool HasProse(const ChunkLine& line) { return std::ranges::any_of(line.chunks, &TextChunk::isProse); }

bool Touch(const TextPiece& left, const TextPiece& right) {
  return std::abs(right.box.left - left.box.right) < kLetterGap * left.size;
}

bool HasBlankBetween(const TextPiece& before, const TextPiece& next) {
  // In right-to-left text, which may be painted from the left, the sides are swapped.
  return (before.isReversed ? before.hasBlankBefore : before.ShowsBlankBehind()) ||
         (next.isReversed ? next.hasBlankBehind : next.hasBlankBefore);
}

bool AreAlike(const TextChunk& a, const TextChunk& b) {
  constexpr double kOneWidth = 0.5;
  return a.letters == b.letters && a.digits == b.digits && a.number == b.number &&
         std::abs(a.Width() - b.Width()) < kOneWidth;
}

bool AreAligned(const FloatRect& a, const FloatRect& b) {
  constexpr double kOnePlace = 1.5;
  const double left = a.left - b.left;
  const double right = a.right - b.right;
  return std::min({std::abs(left), std::abs(right), std::abs(left + right)}) < kOnePlace;
}

FloatRect BoxOf(const ChunkLine& line) {
  FloatRect box;
  for (const TextChunk& chunk : line.chunks) box = Union(box, chunk.box);
  return box;
}

std::vector<ChunkLine>::const_iterator FirstBelow(const std::vector<ChunkLine>& lines, double y) {
  return std::ranges::partition_point(lines, [y](const ChunkLine& line) { return line.baseline > y; });
}

ChunkLine Between(const ChunkLine& line, double left, double right) {
  ChunkLine part = line;
  std::erase_if(part.chunks, [&](const TextChunk& c) { return c.box.right < left || c.box.left > right; });
  return part;
}

size_t FirstColumn(const TextChunk& chunk, const std::vector<double>& edges) {
  return std::ranges::upper_bound(edges, chunk.box.left + kCellOverhang) - edges.begin();
}

size_t LastColumn(const TextChunk& chunk, const std::vector<double>& edges) {
  return std::ranges::upper_bound(edges, chunk.box.right - kCellOverhang) - edges.begin();
}

ChunkLine Joined(ChunkLine line, const std::vector<double>& edges) {
  if (edges.empty() || line.IsHead()) return line;
  std::vector<TextChunk> chunks;
  for (TextChunk& chunk : line.chunks) {
    if (chunks.empty() || LastColumn(chunk, edges) != FirstColumn(chunks.back(), edges)) {
      chunks.push_back(std::move(chunk));
      continue;
    }
    chunks.back().Append(chunk);
  }
  line.chunks = std::move(chunks);
  return line;
}

void AddFields(const PagePieces& page, std::vector<ChunkLine>* lines) {
  if (lines->empty()) return;
  for (const FloatRect& field : page.Fields()) {
    const auto distance = [&field](const ChunkLine& line) {
      return std::abs(line.bottom + line.top - field.bottom - field.top);
    };
    std::ranges::min_element(*lines, {}, distance)->fields.push_back(field);
  }
  // A painted square is a check box, too: browsers write no field for it.
  const auto isPainted = [](const TextChunk& chunk, const FloatRect& box) {
    const float width = box.right - box.left;
    const float height = box.top - box.bottom;
    return width < 2 * height && height < 2 * width && box.right <= chunk.box.left;
  };
  for (ChunkLine& line : *lines)
    for (TextChunk& chunk : line.chunks) {
      for (const FilledBox& filled : page.boxes)
        if (isPainted(chunk, filled.box) && IsCheckBoxOf(chunk, line, filled.box)) chunk.checkBox = filled.box;
      for (const FloatRect& field : line.fields)
        if (IsCheckBoxOf(chunk, line, field)) chunk.checkBox = field;
    }
}

std::vector<ChunkLine> WithCheckBoxes(std::vector<ChunkLine> lines) {
  for (ChunkLine& line : lines)
    for (TextChunk& chunk : line.chunks) chunk.box = Union(chunk.box, chunk.checkBox);
  return lines;
}

void JoinAnswers(const std::vector<FloatRect>& fields, std::vector<ChunkLine>* lines) {
  if (fields.empty()) return;
  for (ChunkLine& line : *lines) {
    const auto isAnswer = [&](const TextChunk& chunk) {
      return std::ranges::any_of(fields, [&](const FloatRect& field) { return IsCheckBoxOf(chunk, line, field); });
    };
    std::vector<TextChunk> chunks;
    for (TextChunk& chunk : line.chunks)
      if (!chunks.empty() && !chunk.isParted && isAnswer(chunks.back()) && isAnswer(chunk))
        chunks.back().Append(chunk);
      else
        chunks.push_back(std::move(chunk));
    line.chunks = std::move(chunks);
  }
}

}  // namespace host
