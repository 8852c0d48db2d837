#include "platform/host/recognition/text/title_lines.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/text/line_gaps.h"
#include "platform/host/recognition/text/text_measures.h"
#include "platform/host/text_page/letters.h"

namespace host {

bool TitleLines::IsLarge(const LayoutLine& line) const {
  constexpr double kClearlyLarger = 1.15;
  return line.look.size > kClearlyLarger * measures_.Body().size;
}

bool TitleLines::IsSetOff(const LayoutLine& line) const {
  return IsLarge(line) || (line.isAllBold && !measures_.Body().isBold) ||
         (line.look.isInCapitals && !measures_.Body().isInCapitals);
}

// The lines of a title end where its words make sense. There are few of them, one below the middle of the other or in
// one sentence.
bool TitleLines::GoesOn(int index) const {
  constexpr int kMostLines = 3;
  constexpr double kBlank = 0.3;  // of the size: one that nobody sees may count at the end of a line
  const LayoutLine& last = lines_[index - 1];
  const LayoutLine& next = lines_[index];
  if (next.label.kind != LineLabel::kNone || !HasLetter(next.text) || !IsSetOff(last) || !IsSetOff(next)) return false;
  const double em = next.look.size;
  const double shift = std::abs((next.start + next.end) - (last.start + last.end)) / 2;
  const bool isCentered =
      std::abs(next.start - last.start) > em && !next.text.ends_with(u'.') && 2 * shift < kBlank * em;
  // A term stands in below a heading, and not below its middle.
  const bool isTerm = last.label.kind == LineLabel::kNone && next.start > last.start + kIndent * em && shift > em;
  if (!isCentered && (isTerm || !IsMidSentence(last, next) || last.Width() < next.Width())) return false;
  const auto areOfOneTitle = [&](int lower) {
    return gaps_.DistanceOf(lower) > 0 && IsSetOff(lines_[lower]) && lines_[lower].isAllBold == next.isAllBold &&
           !gaps_.IsApart(lower);
  };
  int first = index;
  int end = index + 1;
  while (index - first < kMostLines && areOfOneTitle(first)) --first;
  while (end - index < kMostLines && areOfOneTitle(end)) ++end;
  return first < index && end - first <= kMostLines;
}

// The sizes of the lines are not compared, for one of small capitals is smaller.
bool TitleLines::GoesOnInNumbered(const TextBlock& block, int index) const {
  constexpr size_t kMostLines = 3;
  constexpr double kNextLine = 1.5;  // of the size
  const LayoutLine& first = lines_[block.lines.front()];
  const LayoutLine& last = lines_[index - 1];
  const LayoutLine& next = lines_[index];
  if (!first.label.IsNumbering() || first.isMarked || block.lines.size() >= kMostLines ||
      next.label.kind != LineLabel::kNone || last.text.ends_with(u'.') ||
      last.baseline - next.baseline > kNextLine * last.look.size)
    return false;
  return (IsInCapitals(first.text) && IsInCapitals(next.text)) ||
         (first.look.isItalic && next.look.isItalic && !measures_.Body().isItalic && AreAlike(last.look, next.look));
}

// Lines against the outer edge begin wherever they have to, which three of them show. A title goes on when there was no
// room for the next word above.
bool TitleLines::GoesOnAtOuterEdge(const TextBlock& block, int index) const {
  constexpr double kNear = 0.3;  // of the size
  const LayoutLine& next = lines_[index];
  const double near = kNear * next.look.size;
  const int first = block.lines.front();
  const int last = std::max(index, first + 2);
  if (!IsSetOff(next) || gaps_.DistanceOf(last) == 0 || gaps_.IsApart(last)) return false;
  double farthest = next.start;
  for (int i = first; i < last; ++i) {
    if (std::abs(lines_[i].end - lines_[i + 1].end) > near || std::abs(lines_[i].start - lines_[i + 1].start) < near)
      return false;
    farthest = std::min(farthest, lines_[i].start);
  }
  return lines_[index - 1].start - farthest < next.firstWord;
}

bool TitleLines::IsBelow(const TextBlock& block, int index) const {
  const LayoutLine& last = lines_[index - 1];
  const LayoutLine& next = lines_[index];
  const size_t face = measures_.Body().face;
  return block.lines.size() == 1 && last.look.face != 0 && last.look.face != face && next.look.face == face &&
         HasLetter(next.text.substr(0, 1)) && !BeginsSmall(next.text);
}

}  // namespace host
