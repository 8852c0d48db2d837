/*
 * Marks the chunks of running text and of code as prose. MarkProse first lets MarkCode deal with
 * fixed-width text, then goes down the lines, joins close chunks to stretches and gathers these in
 * stacks, one for each column of text that is still open. A stack that no line has joined for a
 * while is judged by IsProse, and its chunks are marked through the indices kept in its stretches.
 * GoesOnInText is a separate test of one line against the line above, and marks nothing.
 */
#include "platform/host/recognition/tables/prose.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/recognition/tables/white_strips.h"

namespace host {

namespace {

// In font sizes.
constexpr double kWidestProseLeading = 1.9;
constexpr double kOneProseSize = 0.15;
constexpr double kDeepestIndent = 3;
// Shares.
constexpr double kCommonWidth = 0.6;
constexpr double kMostDigits = 0.25;
constexpr double kFewestFullLines = 0.6;
constexpr double kMostSmall = 0.6;
constexpr double kFilled = 0.85;

/// Neighbouring chunks of a line that a reader takes for one: justified text has wide spaces.
struct Stretch {
  double left = 0;
  double right = 0;
  double baseline = 0;
  double size = 0;
  int letters = 0;
  int digits = 0;
  // A width: IsProse asks whether this word would still have fitted on the line above.
  double firstWord = 0;
  bool startsWithCapital = false;
  bool startsSmall = false;
  bool isBold = false;
  // The index of the line, and the range of its chunks without `end`. Marks are written back
  // through these, so the lines and chunks must keep their places until all stacks are closed.
  size_t line = 0;
  size_t first = 0;
  size_t end = 0;
};

/// Stretches that stand below each other like the lines of a paragraph.
struct Stack {
  // Never empty, as GoesOn and the closing step read the last one.
  std::vector<Stretch> lines;
  double left = 0;
  double right = 0;
};

std::vector<Stretch> Stretches(const ChunkLine& line, size_t number) {
  std::vector<Stretch> stretches;
  for (size_t i = 0; i < line.chunks.size(); ++i) {
    const TextChunk& chunk = line.chunks[i];
    // A gap wider than a justified space begins a new stretch. Size, first word, capital and
    // boldness come from its first chunk, while letters and digits add up over all.
    if (i == 0 || chunk.box.left - stretches.back().right > kJustifiedSpace * line.size) {
      stretches.push_back({chunk.box.left, 0, chunk.baseline, chunk.size, 0, 0, chunk.firstWord,
                           chunk.startsWithCapital, chunk.startsSmall, chunk.isBold, number, i, 0});
    }
    Stretch& stretch = stretches.back();
    stretch.right = chunk.box.right;
    stretch.letters += chunk.letters;
    stretch.digits += chunk.digits;
    stretch.end = i + 1;
  }
  return stretches;
}

bool GoesOn(const Stack& stack, const Stretch& next) {
  const Stretch& above = stack.lines.back();
  const double size = std::max(above.size, next.size);
  const double common = std::min(stack.right, next.right) - std::max(stack.left, next.left);
  // A single bold line above plain text is left alone, so that a title doesn't count as a line of
  // the paragraph.
  const bool isTitle = stack.lines.size() == 1 && stack.lines[0].isBold && !next.isBold;
  return !isTitle && above.baseline - next.baseline < kWidestProseLeading * size &&
         std::abs(above.size - next.size) < kOneProseSize * size &&
         common > kCommonWidth * std::min(stack.right - stack.left, next.right - next.left) &&
         std::abs(next.left - stack.left) < kDeepestIndent * size;
}

// Judges by how the lines break: in a paragraph a line ends because the next word had no room, in
// a column of cells it ends anywhere.
bool IsProse(const Stack& stack) {
  constexpr size_t kFewest = 3;
  if (stack.lines.size() < kFewest) return false;
  size_t full = 0;
  size_t begun = 0;
  size_t small = 0;
  double letters = 0;
  double digits = 0;
  double width = 0;
  for (size_t i = 0; i < stack.lines.size(); ++i) {
    const Stretch& stretch = stack.lines[i];
    begun += stretch.startsWithCapital;
    small += stretch.startsSmall;
    letters += stretch.letters;
    digits += stretch.digits;
    width += stretch.right - stretch.left;
    const double space = kNarrowestSpace * stretch.size;
    // With the right edge at 500, a line that ends at 470 and a space of 3, a next word of 30
    // makes the line full, but one of 25 doesn't. The last line has no next word and is left out,
    // here and in the share below.
    if (i + 1 < stack.lines.size() && stretch.right + space + stack.lines[i + 1].firstWord > stack.right) ++full;
  }
  // Entries of a table may be equally long, but each begins anew.
  if (begun > kFewest && begun == stack.lines.size()) return false;
  // Narrow columns have shorter lines than cells can have, but nearly all go on from the one above.
  constexpr double kShortestLine = 22;
  constexpr double kNarrowestLine = 12;
  constexpr size_t kManyLines = 8;
  // Eight or more lines that mostly begin small and fill the stack's width need only more than 12
  // letters on average instead of 22.
  const bool flows = stack.lines.size() >= kManyLines && small > kMostSmall * stack.lines.size() &&
                     width > kFilled * (stack.right - stack.left) * stack.lines.size();
  return letters / stack.lines.size() > (flows ? kNarrowestLine : kShortestLine) && digits < kMostDigits * letters &&
         full >= kFewestFullLines * (stack.lines.size() - 1);
}

/// The names of options and commands stand in front of what they mean, and are painted with it.
bool IsPaintedAsOne(const ChunkLine& line) {
  // Compares the span of the text indices with their number: 7, 8 and 9 leave no gap, as 2 < 3,
  // but 7, 8 and 12 do. Each chunk must have a text, or minmax has nothing to read.
  int first = std::numeric_limits<int>::max();
  int last = 0;
  int texts = 0;
  for (const TextChunk& chunk : line.chunks) {
    const auto [least, most] = std::ranges::minmax(chunk.texts);
    first = std::min(first, least);
    last = std::max(last, most);
    texts += static_cast<int>(chunk.texts.size());
  }
  return last - first < texts;
}

/// Where other text stands beside it, text as of a typewriter is code, and its columns are no table's.
void MarkCode(std::vector<ChunkLine>* lines) {
  int others = 0;
  for (const ChunkLine& line : *lines)
    for (const TextChunk& chunk : line.chunks) others += chunk.isFixed ? 0 : chunk.letters;
  constexpr int kPageNumber = 20;
  // With so few other letters, perhaps just a page number, the whole page is in fixed width, and
  // its columns may still be a table.
  if (others < kPageNumber) return;
  const auto isText = [](const TextChunk& chunk) { return !chunk.isFixed && chunk.letters > chunk.digits; };
  for (ChunkLine& line : *lines) {
    // An option painted together with its meaning stays unmarked, so that both can still become a
    // row.
    if (std::ranges::any_of(line.chunks, isText) && IsPaintedAsOne(line)) continue;
    for (TextChunk& chunk : line.chunks) chunk.isProse |= chunk.isFixed;
  }
}

}  // namespace

void MarkProse(std::vector<ChunkLine>* lines) {
  MarkCode(lines);
  std::vector<Stack> open;
  const auto close = [lines](const Stack& stack) {
    if (!IsProse(stack)) return;
    for (const Stretch& stretch : stack.lines)
      for (size_t i = stretch.first; i < stretch.end; ++i) (*lines)[stretch.line].chunks[i].isProse = true;
  };
  // The lines must come from top to bottom, for baselines are compared as falling. A stretch joins
  // the first open stack that accepts it, or begins its own.
  for (size_t number = 0; number < lines->size(); ++number) {
    const double baseline = (*lines)[number].baseline;
    for (const Stretch& stretch : Stretches((*lines)[number], number)) {
      const auto stack =
          std::find_if(open.begin(), open.end(), [&](const Stack& candidate) { return GoesOn(candidate, stretch); });
      if (stack == open.end()) {
        open.push_back({{stretch}, stretch.left, stretch.right});
        continue;
      }
      stack->lines.push_back(stretch);
      // The edges only widen, so an indented first line doesn't narrow the paragraph for the lines
      // that follow.
      stack->left = std::min(stack->left, stretch.left);
      stack->right = std::max(stack->right, stretch.right);
    }
    std::erase_if(open, [&](const Stack& stack) {
      const Stretch& last = stack.lines.back();
      // Twice the size is beyond the 1.9 that GoesOn allows between lines of equal size. At size
      // 10, a stack closes once a line lies 20 or more below its last.
      if (last.baseline - baseline < 2 * last.size) return false;
      close(stack);
      return true;
    });
  }
  // Stacks near the foot of the page had no line far enough below to close them.
  for (const Stack& stack : open) close(stack);
}

bool GoesOnInText(const std::vector<ChunkLine>& lines, size_t number) {
  constexpr float kHair = 1;
  // In font sizes.
  constexpr double kNextLine = 1.3;
  constexpr double kDeepestIndent = 3;
  // The test for 0 comes first, because number - 1 would wrap around.
  if (number == 0 || lines[number - 1].chunks.size() > 1) return false;
  const ChunkLine& line = lines[number];
  const FloatRect above = BoxOf(lines[number - 1]);
  const FloatRect box = BoxOf(line);
  return lines[number - 1].baseline - line.baseline < kNextLine * line.size &&
         std::abs(above.right - box.right) < kHair && above.left > box.left - kHair &&
         above.left < box.left + kDeepestIndent * line.size && WhiteStrips(line).Widest() < kJustifiedSpace * line.size;
}

}  // namespace host
