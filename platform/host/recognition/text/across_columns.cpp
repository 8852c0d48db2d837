#include "platform/host/recognition/text/across_columns.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/text/line_breaking.h"
#include "platform/host/recognition/text/numbered_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool Hangs(const TextBlock& block, const std::vector<LayoutLine>& lines) {
  return block.lines.size() > 1 &&
         lines[block.lines[1]].start > lines[block.lines[0]].start + kIndent * block.look.size;
}

/// True for the first line of a paragraph that goes on further left in the line below.
bool StandsIn(const std::vector<LayoutLine>& lines, int index, const LineBreaking& breaking) {
  if (index + 1 == std::ssize(lines)) return false;
  const LayoutLine& line = lines[index];
  const LayoutLine& below = lines[index + 1];
  return line.start > below.start + kIndent * line.look.size && !BeginsSmall(line.text) && AreStacked(line, below) &&
         AreAlike(line.look, below.look) && below.label.kind == LineLabel::kNone &&
         breaking.IsFull(lines, index, below);
}

/// True for the first line of an entry whose others stand in.
bool BeginsHanging(const std::vector<LayoutLine>& lines, int index) {
  if (index + 1 == std::ssize(lines)) return false;
  const LayoutLine& line = lines[index];
  const LayoutLine& below = lines[index + 1];
  return IsCapital(line.text.front()) && below.start > line.start + kIndent * line.look.size &&
         AreStacked(line, below) && AreAlike(line.look, below.look);
}

/// Where the lines of programs are numbered, each program begins with 1.
bool BeginsNumberedCode(const LayoutLine& last, const LayoutLine& next) {
  return last.label.kind == LineLabel::kNumber && next.label.kind == LineLabel::kNumber && next.label.value == 1;
}

/// A short line away from the next column says something about it: who wrote a post, and when.
bool IsAwayFrom(const LayoutLine& next, const LayoutLine& last) {
  constexpr double kNarrowestText = 12;  // of the size, as the next one
  constexpr double kWidestBlank = 3;
  const double blank = std::max(next.start - last.end, last.start - next.end);
  return last.Width() < kNarrowestText * last.look.size && blank > kWidestBlank * last.look.size;
}

}  // namespace

bool GoesOnAcross(const TextBlock& block, const std::vector<LayoutLine>& lines, int nextIndex,
                  const std::vector<LayoutLine>& nextLines, const LineBreaking& breaking) {
  const int index = block.lines.back();
  const LayoutLine& last = lines[index];
  const LayoutLine& next = nextLines[nextIndex];
  if (last.isFormula || next.isFormula) return false;
  if (!AreAlike(last.look, next.look) || last.look.isFixed != next.look.isFixed || IsCaption(next.text)) return false;
  if (block.lines.size() == 1 && &lines == &nextLines && IsAwayFrom(next, last)) return false;
  // Programs go on, unlike sentences in a typed letter.
  if (last.look.isFixed && !last.text.ends_with(u'.')) return !BeginsNumberedCode(last, next);
  // At the end of a page a frame may hold no more than one line, and then it's none.
  const bool isSentence = &lines != &nextLines && IsMidSentence(last, next);
  if (last.isFramed != next.isFramed && !isSentence) return false;
  if (last.look.isBold != next.look.isBold) return false;
  if (next.label.kind == LineLabel::kNumber && block.label.IsFollowedBy(next.label)) return false;
  if (CountsOn(lines[block.lines.front()], next)) return false;
  if (next.label.kind == LineLabel::kBullet || breaking.EndsColumnEarly(lines, index, next)) return false;
  if (Hangs(block, lines) && BeginsHanging(nextLines, nextIndex)) return false;
  // Parts of a formula stand beside each other.
  constexpr double kBeside = 3;  // of the size
  const bool isBeside = &lines == &nextLines && std::abs(next.baseline - last.baseline) < kBeside * last.look.size;
  if (!isBeside && !Hangs(block, lines) && StandsIn(nextLines, nextIndex, breaking)) return false;
  // Names and addresses stand side by side in short lines, and so do a formula and its number, but on one baseline.
  constexpr double kNarrowestText = 12;  // of the size
  const bool isOnBaseline = isBeside && std::abs(next.baseline - last.baseline) < last.look.size;
  if (block.lines.size() > 1)
    return isOnBaseline || last.Width() > kNarrowestText * last.look.size || IsMidSentence(last, next);
  if (last.look.isBold) return false;
  // One line may be anything, such as the foot of the page.
  constexpr double kNextLine = 2;  // of the size
  constexpr size_t kFewestLetters = 30;
  const bool isInText = index > 0 && last.text.size() >= kFewestLetters && AreStacked(lines[index - 1], last) &&
                        AreAlike(lines[index - 1].look, last.look) &&
                        lines[index - 1].baseline - last.baseline < kNextLine * last.look.size;
  return isInText || BeginsSmall(next.text) || isOnBaseline;
}

}  // namespace host
