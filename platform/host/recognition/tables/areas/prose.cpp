#include "platform/host/recognition/tables/areas/prose.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

#include "platform/host/recognition/tables/areas/aligned_lines.h"
#include "platform/host/recognition/tables/chunks/painted_rows.h"
#include "platform/host/recognition/tables/chunks/white_strips.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

// These three are in font sizes.
constexpr double kWidestProseLeading = 1.9;
constexpr double kOneProseSize = 0.15;
constexpr double kDeepestIndent = 3;
// These are parts of a whole.
constexpr double kCommonWidth = 0.6;
constexpr double kMostDigits = 0.25;
constexpr double kFewestFullLines = 0.6;
constexpr double kMostSmall = 0.6;
constexpr double kFilled = 0.85;

/// Neighbouring chunks of a line that a reader takes for one: justified text has wide spaces.
struct Stretch {
  double left = 0;
  double right = 0;
  /// The place where the next cell of its row begins. It is infinite unless a rule shows that there is one.
  double nextCell = std::numeric_limits<double>::max();
  double baseline = 0;
  double size = 0;
  int letters = 0;
  int digits = 0;
  double firstWord = 0;
  bool startsWithCapital = false;
  bool startsSmall = false;
  bool isBold = false;
  uint64_t ground = 0;
  size_t line = 0;
  size_t first = 0;
  size_t end = 0;
};

/// Stretches that stand below each other like the lines of a paragraph.
struct Stack {
  std::vector<Stretch> lines;
  double left = 0;
  double right = 0;
};

/// Returns the ground behind the whole stretch; 0 where it changes, for words may have grounds of their own.
uint64_t GroundOf(const Stretch& stretch, const TableRules& rules) {
  const uint64_t ground = rules.GroundAt(stretch.left + kHair, stretch.baseline + kHair);
  for (const double x : {(stretch.left + stretch.right) / 2, stretch.right - kHair})
    if (rules.GroundAt(x, stretch.baseline + kHair) != ground) return 0;
  return ground;
}

/// Whether a rule below the stretch also runs below the next chunk.
bool HasRuleBelow(const Stretch& stretch, const TextChunk& next, const TableRules& rules) {
  return std::ranges::any_of(rules.Horizontal(), [&](const TableRule& rule) {
    return rule.isDrawn && rule.position < stretch.baseline &&
           rule.position > stretch.baseline - kWidestProseLeading * stretch.size && rule.from < stretch.right &&
           rule.to > next.box.left;
  });
}

std::vector<Stretch> Stretches(const ChunkLine& line, size_t number, const TableRules& rules) {
  std::vector<Stretch> stretches;
  for (size_t i = 0; i < line.chunks.size(); ++i) {
    const TextChunk& chunk = line.chunks[i];
    if (i == 0 || !HasJustifiedBlank(line.chunks[i - 1], chunk, line.size)) {
      if (i > 0 && HasRuleBelow(stretches.back(), chunk, rules)) stretches.back().nextCell = chunk.box.left;
      stretches.push_back({.left = chunk.box.left,
                           .baseline = chunk.baseline,
                           .size = chunk.size,
                           .firstWord = chunk.firstWord,
                           .startsWithCapital = chunk.startsWithCapital,
                           .startsSmall = chunk.startsSmall,
                           .isBold = chunk.isBold,
                           .line = number,
                           .first = i});
    }
    Stretch& stretch = stretches.back();
    stretch.right = chunk.box.right;
    stretch.letters += chunk.letters;
    stretch.digits += chunk.digits;
    stretch.end = i + 1;
  }
  for (Stretch& stretch : stretches) stretch.ground = GroundOf(stretch, rules);
  return stretches;
}

bool GoesOn(const Stack& stack, const Stretch& next) {
  const Stretch& above = stack.lines.back();
  const double size = std::max(above.size, next.size);
  const double common = std::min(stack.right, next.right) - std::max(stack.left, next.left);
  const bool isTitle = stack.lines.size() == 1 && stack.lines[0].isBold && !next.isBold;
  // The first column of a table may stand right above or below a paragraph, which is as wide as several.
  const bool isCell = above.nextCell < next.right || next.nextCell < stack.right;
  return !isTitle && !isCell && above.ground == next.ground &&
         above.baseline - next.baseline < kWidestProseLeading * size &&
         std::abs(above.size - next.size) < kOneProseSize * size &&
         common > kCommonWidth * std::min(stack.right - stack.left, next.right - next.left) &&
         std::abs(next.left - stack.left) < kDeepestIndent * size;
}

/// Whether the first word of the next line had no room at the end of this one.
bool IsFullLine(const Stack& stack, size_t number) {
  const Stretch& line = stack.lines[number];
  return line.right + kNarrowestSpace * line.size + stack.lines[number + 1].firstWord > stack.right;
}

bool IsProse(const Stack& stack) {
  constexpr size_t kFewest = 3;
  if (stack.lines.size() < kFewest) return false;
  size_t full = 0;
  size_t begun = 0;
  size_t small = 0;
  double letters = 0;
  double digits = 0;
  double width = 0;
  size_t words = 0;
  for (size_t i = 0; i < stack.lines.size(); ++i) {
    const Stretch& stretch = stack.lines[i];
    begun += stretch.startsWithCapital;
    small += stretch.startsSmall;
    letters += stretch.letters;
    digits += stretch.digits;
    width += stretch.right - stretch.left;
    words += stretch.firstWord >= stretch.right - stretch.left;
    full += i + 1 < stack.lines.size() && IsFullLine(stack, i);
  }
  // Entries of a table may be equally long, but each begins anew.
  if (begun > kFewest && begun == stack.lines.size()) return false;
  // Long options and file names may fill their column, too, but no sentence has one word on each line.
  if (2 * words > stack.lines.size()) return false;
  // Narrow columns have shorter lines than cells can have, but nearly all go on from the one above.
  constexpr double kShortestLine = 22;
  constexpr double kNarrowestLine = 12;
  constexpr size_t kManyLines = 8;
  const bool flows = stack.lines.size() >= kManyLines && small > kMostSmall * stack.lines.size() &&
                     width > kFilled * (stack.right - stack.left) * stack.lines.size();
  return letters / stack.lines.size() > (flows ? kNarrowestLine : kShortestLine) && digits < kMostDigits * letters &&
         full >= kFewestFullLines * (stack.lines.size() - 1);
}

/// Whether there are rules around a head and below the last line. They are as long as the sentences together with the
/// names in front of them.
bool AreRuledOff(const Stack& stack, const std::vector<ChunkLine>& lines, const TableRules& rules) {
  constexpr int kFewest = 3;
  // Both are in font sizes.
  constexpr double kHead = 4;
  constexpr double kBelow = 2;
  const Stretch& first = stack.lines.front();
  const Stretch& last = stack.lines.back();
  if (first.first == 0) return false;
  const double left = lines[first.line].chunks[first.first - 1].box.left;
  return std::ranges::count_if(rules.Horizontal(), [&](const TableRule& rule) {
           return rule.isDrawn && rule.from < left + 1 && rule.from > left - kBelow * first.size &&
                  rule.to > stack.right - 1 && rule.position < first.baseline + kHead * first.size &&
                  rule.position > last.baseline - kBelow * last.size;
         }) >= kFewest;
}

/// Whether the sentences explain what stands in at least so many columns in front of them. They then begin anew beside
/// each row.
bool Explain(const Stack& stack, const std::vector<ChunkLine>& lines, size_t fewestColumns) {
  constexpr int kFewest = 3;
  int named = 0;
  int begun = 0;
  for (size_t i = 0; i < stack.lines.size(); ++i) {
    const Stretch& stretch = stack.lines[i];
    const std::span<const TextChunk> before = std::span(lines[stretch.line].chunks).first(stretch.first);
    if (before.size() < fewestColumns || std::ranges::any_of(before, &TextChunk::isProse)) continue;
    ++named;
    begun += i == 0 || stretch.startsWithCapital || !IsFullLine(stack, i - 1);
  }
  return named >= kFewest && 2 * begun > named;
}

/// Whether the sentences explain the columns in front of them. Between rules one column of names is enough.
bool AreExplained(const Stack& stack, const std::vector<ChunkLine>& lines, const TableRules& rules) {
  return Explain(stack, lines, 2) || (AreRuledOff(stack, lines, rules) && Explain(stack, lines, 1));
}

/// Whether the whole chunk is code. A sentence may end in the name of a command.
bool IsCode(const TextChunk& chunk) { return chunk.startsFixed && chunk.isFixed; }

/// Whether the chunk is made of words. Dates may have more digits than letters, and are words, too.
bool IsWords(const TextChunk& chunk) {
  return !IsCode(chunk) && (chunk.letters > chunk.digits || chunk.wording.hasLongWords);
}

/// Whether an upright rule parts the line into cells. A rule behind the number of a line doesn't count.
bool HasCells(const ChunkLine& line) {
  const auto isNumber = [](const TextChunk& chunk) { return chunk.digits > 0 && chunk.letters == 0; };
  for (size_t i = 1; i < line.chunks.size(); ++i)
    if (line.chunks[i].isParted && !isNumber(line.chunks[i - 1])) return true;
  return false;
}

/// Whether words tell what the code in the line means, or the code stands in a cell. The names of options and commands
/// are painted together with their meaning.
bool IsExplained(const ChunkLine& line) {
  // A sentence that stands alone and ends in code may head other code.
  const auto tellsMeaning = [&line](const TextChunk& chunk) {
    const bool isSentence = line.chunks.size() > 1 && (chunk.startsWithCapital || chunk.startsSmall);
    return IsWords(chunk) && (!chunk.isFixed || isSentence);
  };
  return (std::ranges::any_of(line.chunks, tellsMeaning) || HasCells(line)) && ArePaintedAsOne({&line, 1});
}

/// Whether there is a rule right above the line and another one right below it, both as long as the line. The heads of
/// columns may be code.
bool HeadsRuledColumns(const ChunkLine& line, const TableRules& rules) {
  constexpr double kNear = 1;  // of the size
  const FloatRect box = BoxOf(line);
  const auto isRuled = [&](double from, double to) {
    return std::ranges::any_of(rules.Horizontal(), [&](const TableRule& rule) {
      return rule.isDrawn && rule.position > from && rule.position < to && rule.from < box.left + 1 &&
             rule.to > box.right - 1;
    });
  };
  const double size = line.size;
  return line.chunks.size() > 1 && isRuled(line.top - kNear * size / 2, line.top + kNear * size) &&
         isRuled(line.bottom - kNear * size, line.baseline);
}

/// Marks code as running text, for its columns are no table's. Text as of a typewriter is code where there is other
/// text on the page.
void MarkCode(const TableRules& rules, std::vector<ChunkLine>* lines) {
  int others = 0;
  for (const ChunkLine& line : *lines)
    for (const TextChunk& chunk : line.chunks) others += chunk.isFixed ? 0 : chunk.letters;
  constexpr int kPageNumber = 20;
  constexpr float kFlush = 0.5;
  if (others < kPageNumber) return;
  const TextChunk* cell = nullptr;
  const TextChunk* explanation = nullptr;
  for (ChunkLine& line : *lines) {
    // The next lines of a cell may stand alone, where there is a picture beside them.
    if (cell && line.chunks.size() == 1 && AreAligned(cell->box, line.chunks.front().box)) continue;
    // Numbers below an explanation explain the code in their line, too.
    const TextChunk& last = line.chunks.back();
    const bool isExplained = IsExplained(line) || HeadsRuledColumns(line, rules) ||
                             (explanation && !IsCode(last) && ArePaintedAsOne({&line, 1}) &&
                              std::abs(explanation->box.left - last.box.left) < kFlush);
    explanation = isExplained && (line.chunks.size() > 1 || explanation) && !IsCode(last) ? &last : nullptr;
    cell = isExplained && HasCells(line) ? &line.chunks.back() : nullptr;
    if (isExplained) continue;
    const TextChunk* before = nullptr;
    for (TextChunk& chunk : line.chunks) {
      // Code right behind words goes on with their sentence.
      const bool goesOn =
          before && IsWords(*before) && std::ranges::max(before->texts) + 1 == std::ranges::min(chunk.texts);
      chunk.isProse |= chunk.isFixed && !goesOn;
      before = &chunk;
    }
  }
}

}  // namespace

void MarkProse(const TableRules& rules, std::vector<ChunkLine>* lines) {
  // Code that is explained is no prose. It may have been marked so when the other columns of the page were still beside
  // it.
  for (ChunkLine& line : *lines)
    if (IsExplained(line))
      for (TextChunk& chunk : line.chunks) chunk.isProse &= !chunk.isFixed;
  std::vector<Stack> open;
  std::vector<Stack> prose;
  const auto mark = [lines](const Stack& stack, bool isProse) {
    for (const Stretch& stretch : stack.lines)
      for (size_t i = stretch.first; i < stretch.end; ++i) (*lines)[stretch.line].chunks[i].isProse = isProse;
  };
  const auto close = [&](const Stack& stack) {
    if (!IsProse(stack)) return;
    mark(stack, true);
    prose.push_back(stack);
  };
  for (size_t number = 0; number < lines->size(); ++number) {
    const double baseline = (*lines)[number].baseline;
    for (const Stretch& stretch : Stretches((*lines)[number], number, rules)) {
      const auto stack =
          std::find_if(open.begin(), open.end(), [&](const Stack& candidate) { return GoesOn(candidate, stretch); });
      if (stack == open.end()) {
        open.push_back({{stretch}, stretch.left, stretch.right});
        continue;
      }
      stack->lines.push_back(stretch);
      stack->left = std::min(stack->left, stretch.left);
      stack->right = std::max(stack->right, stretch.right);
    }
    std::erase_if(open, [&](const Stack& stack) {
      const Stretch& last = stack.lines.back();
      if (last.baseline - baseline < 2 * last.size) return false;
      close(stack);
      return true;
    });
  }
  for (const Stack& stack : open) close(stack);
  std::ranges::sort(prose, {}, &Stack::left);
  for (const Stack& stack : prose)
    if (AreExplained(stack, *lines, rules)) mark(stack, false);
  MarkCode(rules, lines);
}

bool GoesOnInText(const std::vector<ChunkLine>& lines, size_t number) {
  // Both are in font sizes.
  constexpr double kNextLine = 1.3;
  constexpr double kDeepestIndent = 3;
  constexpr size_t kFewestWords = 3;
  if (number == 0 || (lines[number - 1].chunks.size() > 1 && !IsStretched(lines[number - 1], kFewestWords)))
    return false;
  const ChunkLine& line = lines[number];
  const FloatRect above = BoxOf(lines[number - 1]);
  const FloatRect box = BoxOf(line);
  return lines[number - 1].baseline - line.baseline < kNextLine * line.size &&
         std::abs(above.right - box.right) < kHair && above.left > box.left - kHair &&
         above.left < box.left + kDeepestIndent * line.size && WhiteStrips(line).Widest() < kJustifiedSpace * line.size;
}

}  // namespace host
