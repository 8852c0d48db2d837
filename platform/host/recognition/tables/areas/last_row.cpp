#include "platform/host/recognition/tables/areas/last_row.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/host/base/boxes.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

// Both are in font sizes.
constexpr double kNextLineOfCell = 1.6;
constexpr double kOneSize = 0.05;
/// The widest line that a cell can have, as a part of the width of its column.
constexpr double kWidestCell = 1.05;

/// Returns the chunk with those behind it that stand no further apart than justified words.
TextChunk WithNextWords(const ChunkLine& line, size_t number) {
  TextChunk words = line.chunks[number];
  while (++number < line.chunks.size() && HasJustifiedBlank(words, line.chunks[number], line.size))
    words.box = Union(words.box, line.chunks[number].box);
  return words;
}

/// Whether the line, which is a single text, goes on from one above in its column, where there was no more room.
bool GoesOnFromAbove(const std::vector<ChunkLine>& lines, size_t first, size_t number) {
  const ChunkLine& line = lines[number];
  const TextChunk& chunk = line.chunks.front();
  double width = 0;  // of the column
  std::optional<TextChunk> above;
  for (size_t i = first; i < number; ++i)
    for (size_t k = 0; k < lines[i].chunks.size(); ++k) {
      const TextChunk& other = lines[i].chunks[k];
      if (std::abs(other.box.left - chunk.box.left) > kHair) continue;
      width = std::max(width, other.Width());
      const bool isNext = lines[i].baseline - line.baseline < kNextLineOfCell * line.size;
      if (isNext && std::abs(other.size - chunk.size) < kOneSize * chunk.size) above = WithNextWords(lines[i], k);
    }
  if (above) width = std::max(width, above->Width());
  return above && above->isBold == chunk.isBold && !chunk.startsWithCapital && chunk.Width() < kWidestCell * width &&
         IsWrapped(*above, chunk, width, line.size);
}

/// Whether the line above had no room for the first word of this one.
bool IsFull(const std::vector<ChunkLine>& lines, size_t first, size_t number) {
  float end = 0;
  for (size_t i = first; i < number; ++i) end = std::max(end, lines[i].chunks.back().box.right);
  return lines[number - 1].chunks.back().box.right + kNarrowestSpace * lines[number].size +
             lines[number].chunks.front().firstWord >
         end;
}

/// Whether the line goes on in a cell, as a line above does that has the same place, look and distance. That one ends
/// its cell, for there is more white below it, or both lines go on with a sentence. Text below the table is wider, but
/// does not begin beside the names of the rows.
bool IsInCellOfOthers(const std::vector<ChunkLine>& lines, size_t first, size_t number) {
  constexpr double kFlush = 0.5;
  constexpr double kOneDistance = 0.5;
  constexpr double kPixel = 0.8;  // browsers put lines on whole ones
  const TextChunk& chunk = lines[number].chunks.front();
  const auto distance = [&lines](size_t i) { return lines[i - 1].baseline - lines[i].baseline; };
  const auto isNamed = [&chunk](const ChunkLine& line) { return line.chunks.front().box.right < chunk.box.left; };
  const bool isBesideNames = std::any_of(lines.begin() + first, lines.begin() + number, isNamed);
  const bool goesOn = chunk.startsSmall || IsFull(lines, first, number);
  double width = 0;  // of the widest such line
  for (size_t i = first + 1; i + 1 < number; ++i) {
    const TextChunk& other = lines[i].chunks.front();
    if (lines[i].chunks.size() == 1 && std::abs(other.box.left - chunk.box.left) < kFlush &&
        other.isBold == chunk.isBold && std::abs(distance(i) - distance(number)) < kPixel &&
        ((other.startsSmall && goesOn) || distance(i) + kOneDistance < distance(i + 1)))
      width = std::max(width, other.Width());
  }
  return width > 0 && (isBesideNames || chunk.Width() < kWidestCell * width);
}

/// Whether the line is the last day of a month, which may stand alone in its week.
bool CountsOn(const std::vector<ChunkLine>& lines, size_t number) {
  constexpr double kNextWeek = 2.6;
  const ChunkLine& above = lines[number - 1];
  const TextChunk& day = lines[number].chunks.front();
  return above.chunks.size() > 2 && day.letters == 0 && AreAligned(day.box, above.chunks.front().box) &&
         day.number == above.chunks.back().number + 1 &&
         above.chunks.back().number == above.chunks.front().number + std::ssize(above.chunks) - 1 &&
         above.baseline - lines[number].baseline < kNextWeek * above.size;
}

/// Whether a cell of the row above stands at the middle between its line and this one, which is in the same row then.
bool IsAroundCell(const ChunkLine& row, const ChunkLine& line) {
  const double middle = (row.bottom + line.bottom) / 2;
  return row.baseline - line.baseline < kNextLineOfCell * line.size &&
         std::ranges::any_of(row.chunks,
                             [&](const TextChunk& cell) { return std::abs(cell.box.bottom - middle) < kHair; });
}

/// Whether these are only signs of the line above, such as the quotation marks of some languages.
bool AreLowered(const ChunkLine& signs, const ChunkLine& above) {
  constexpr double kDeepest = 0.85;
  const auto isSign = [](const TextChunk& chunk) { return chunk.letters + chunk.digits == 0; };
  return above.baseline - signs.baseline < kDeepest * above.size && std::ranges::all_of(signs.chunks, isSign);
}

/// Whether the chunk is running text that goes on in a cell of the last row. The cell right above is such text, too, or
/// had no more room.
bool GoesOnInProse(const std::vector<ChunkLine>& rows, const TextChunk& chunk) {
  constexpr float kFlush = 0.5;
  const auto isAbove = [&chunk](const TextChunk& other) { return std::abs(other.box.left - chunk.box.left) < kFlush; };
  const std::vector<TextChunk>& last = rows.back().chunks;
  const auto above = std::ranges::find_if(last, isAbove);
  if (!chunk.isProse || chunk.startsFixed || above == last.end() ||
      rows.back().baseline - chunk.baseline > kNextLineOfCell * chunk.size)
    return false;
  const TextChunk words = WithNextWords(rows.back(), above - last.begin());
  double width = words.Width();
  for (const ChunkLine& row : rows)
    for (const TextChunk& other : row.chunks)
      if (isAbove(other)) width = std::max(width, other.Width());
  return chunk.Width() < kWidestCell * width && (above->isProse || IsWrapped(words, chunk, width, chunk.size));
}

}  // namespace

size_t EndOfLastRow(const std::vector<ChunkLine>& lines, size_t first, size_t last) {
  while (last + 1 < lines.size() && lines[last + 1].chunks.size() == 1 &&
         (GoesOnFromAbove(lines, first, last + 1) || IsInCellOfOthers(lines, first, last + 1) ||
          CountsOn(lines, last + 1) || IsAroundCell(lines[last], lines[last + 1])))
    ++last;
  return last;
}

void AddRestOfLastRow(const std::vector<ChunkLine>& all, std::vector<ChunkLine>* rows) {
  FloatRect box;
  for (const ChunkLine& row : *rows) box = Union(box, BoxOf(row));
  for (auto line = FirstBelow(all, rows->back().baseline); line != all.end(); ++line) {
    ChunkLine rest = Between(*line, box.left, box.right);
    if (line->baseline == rows->back().baseline || rest.chunks.empty()) continue;
    if (AreLowered(rest, rows->back())) {
      std::vector<TextChunk>& above = rows->back().chunks;
      above.insert(above.end(), rest.chunks.begin(), rest.chunks.end());
      std::ranges::sort(above, {}, [](const TextChunk& chunk) { return chunk.box.left; });
      continue;
    }
    bool isText = false;
    for (size_t i = 0; i < rest.chunks.size(); ++i)
      isText |= !GoesOnInProse(*rows, rest.chunks[i]) &&
                (i == 0 || !HasJustifiedBlank(rest.chunks[i - 1], rest.chunks[i], rest.chunks[i].size));
    rows->push_back(std::move(rest));
    if (isText && (rows->back().chunks.size() > 1 || !IsInCellOfOthers(*rows, 0, rows->size() - 1))) {
      rows->pop_back();
      break;
    }
  }
}

}  // namespace host
