#include "platform/host/recognition/text/across_columns.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/page_number.h"
#include "platform/host/recognition/text/line_breaking.h"
#include "platform/host/recognition/text/numbered_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool Hangs(const TextBlock& block) {
  return block.lines.size() > 1 && block.Line(1).start > block.FirstLine().start + kIndent * block.look.size;
}

/// Whether the first line of the block begins further in than the one below, as that of a new paragraph does.
bool StandsIn(const TextBlock& block, const LineBreaking& breaking) {
  const int index = block.lines.front();
  if (index + 1 == std::ssize(block.pageLines)) return false;
  const LayoutLine& line = block.pageLines[index];
  const LayoutLine& below = block.pageLines[index + 1];
  return line.start > below.start + kIndent * line.look.size && !BeginsSmall(line.text) && AreStacked(line, below) &&
         AreAlike(line.look, below.look) && below.label.kind == LineLabel::kNone &&
         breaking.IsFull(block.pageLines, index, below);
}

/// Whether the block begins an entry whose next line stands further in.
bool BeginsHanging(const TextBlock& block) {
  const int index = block.lines.front();
  if (index + 1 == std::ssize(block.pageLines)) return false;
  const LayoutLine& line = block.pageLines[index];
  const LayoutLine& below = block.pageLines[index + 1];
  return IsCapital(line.text.front()) && below.start > line.start + kIndent * line.look.size &&
         AreStacked(line, below) && AreAlike(line.look, below.look);
}

/// Whether a new program begins with the next line: both lines have numbers, and that of the next one is 1.
bool BeginsNumberedCode(const LayoutLine& last, const LayoutLine& next) {
  return last.label.kind == LineLabel::kNumber && next.label.kind == LineLabel::kNumber && next.label.value == 1;
}

/// Whether the last line is short and far from the next column. Such a line says something about it: who wrote a post,
/// and when.
bool IsAwayFrom(const LayoutLine& next, const LayoutLine& last) {
  constexpr double kNarrowestText = 12;  // of the size
  constexpr double kWidestBlank = 3;     // of the size
  const double blank = std::max(next.start - last.end, last.start - next.end);
  return last.Width() < kNarrowestText * last.look.size && blank > kWidestBlank * last.look.size;
}

/// Whether a sentence runs over the end of the line, whatever follows.
bool EndsOpen(const LayoutLine& line) { return RunsOver(line, LayoutLine()); }

/// Whether the line has three words or more. Labels and values have fewer.
bool HasWords(const LayoutLine& line) { return std::ranges::count(line.text, u' ') > 1; }

/// Whether `next` stands one line below `last`, wherever it begins.
bool FollowsBelow(const LayoutLine& last, const LayoutLine& next) {
  constexpr double kHighest = 2;  // of the size
  const double step = (last.baseline - next.baseline) / next.look.size;
  return step > 0.5 && step < kHighest;
}

/// Whether the block is a paragraph that begins further in than it goes on.
bool BeginsFurtherIn(const TextBlock& block) {
  return block.lines.size() > 1 && AreStacked(block.FirstLine(), block.Line(1)) &&
         block.FirstLine().start > block.Line(1).start + kIndent * block.look.size;
}

/// Whether the paragraph `block` can go on in `rest`, whatever stands between them.
bool CanBeRest(const TextBlock& rest, const TextBlock& block, const LineBreaking& breaking) {
  const LayoutLine& last = block.LastLine();
  const LayoutLine& next = rest.FirstLine();
  // The last word of a sentence may stand below the box that its other lines go around.
  const bool isBelow = IsMidSentence(last, next) && FollowsBelow(last, next);
  const bool isNextColumn = !isBelow && (next.start >= last.end || last.start >= next.end);
  if (last.look.isFixed || (isNextColumn && next.baseline < last.baseline + next.look.size / 2)) return false;
  if (rest.label.kind == LineLabel::kNumber && !isNextColumn) return false;
  // A text without letters is the number of a page and the like, and continues no paragraph.
  if (!HasLetter(rest.text) && !rest.text.ends_with(u'.')) return false;
  // Where a sentence ends with the block, only indents can tell: the block begins further in, and its rest doesn't.
  if (!RunsOver(last, next)) return BeginsFurtherIn(block) && rest.lines.size() > 1 && !BeginsFurtherIn(rest);
  const auto isFull = [&] { return breaking.IsFull(block.pageLines, block.lines.back(), next); };
  const bool isFullSentence = HeardTextOf(last).GoesOnIn(HeardTextOf(next)) && isFull();
  if (!HasWords(last) || (block.lines.size() == 1 && !isFullSentence && !BeginsAtFoot(block))) return false;
  return isNextColumn || IsMidSentence(last, next) ||
         ((HasStop(block.text) || (rest.lines.size() > 1 && isFull())) &&
          (HasWords(next) || next.text.ends_with(u'.')));
}

bool StandsBetween(const std::vector<FloatRect>& objects, const FloatRect& upper, const FloatRect& lower) {
  return std::ranges::any_of(objects, [&](const FloatRect& object) {
    return object.top < upper.top && object.bottom > lower.bottom && ShareColumn(object, upper) &&
           ShareColumn(object, lower);
  });
}

/// Adds the lines and the text of `rest` to the block, and leaves `rest` without lines.
void TakeRest(TextBlock* rest, TextBlock* block) {
  if (block->unparted == 0) block->unparted = block->lines.size();
  block->lines.insert(block->lines.end(), rest->lines.begin(), rest->lines.end());
  block->text += u' ' + rest->text;
  rest->lines.clear();
}

}  // namespace

bool GoesOnAcross(const TextBlock& block, const TextBlock& rest, const LineBreaking& breaking) {
  const int index = block.lines.back();
  const LayoutLine& last = block.LastLine();
  const LayoutLine& next = rest.FirstLine();
  const bool isOnOnePage = block.IsOnPageOf(rest);
  if (last.isFormula || next.isFormula || LeadsToPage(last.text)) return false;
  if (!AreAlike(last.look, next.look) || last.look.isFixed != next.look.isFixed || IsCaption(next.text)) return false;
  if (block.lines.size() == 1 && isOnOnePage && IsAwayFrom(next, last)) return false;
  // Program text goes on over the edge. A typed letter has the same letters, but its sentences end in full stops.
  if (last.look.isFixed && !last.text.ends_with(u'.')) return !BeginsNumberedCode(last, next);
  // The edge of a page may leave a single line in a frame, and then the frame isn't known. A sentence that goes on
  // there tells enough.
  const bool isSentence = !isOnOnePage && IsMidSentence(last, next);
  if (last.isFramed != next.isFramed && !isSentence) return false;
  if (last.look.isBold != next.look.isBold) return false;
  if (next.label.kind == LineLabel::kNumber && block.label.IsFollowedBy(next.label)) return false;
  if (CountsOn(block.FirstLine(), next)) return false;
  if (next.label.kind == LineLabel::kBullet || breaking.EndsColumnEarly(block.pageLines, index, next)) return false;
  if (Hangs(block) && BeginsHanging(rest)) return false;
  // Parts of a formula stand beside each other, so their indents say nothing.
  constexpr double kBeside = 3;  // of the size
  const bool isBeside = isOnOnePage && std::abs(next.baseline - last.baseline) < kBeside * last.look.size;
  if (!isBeside && !Hangs(block) && StandsIn(rest, breaking)) return false;
  // Short lines side by side are names and addresses, and don't go on. A formula and its number stand so, too, but on
  // one baseline, and belong together.
  constexpr double kNarrowestText = 12;  // of the size
  const bool isOnBaseline = isBeside && std::abs(next.baseline - last.baseline) < last.look.size;
  if (block.lines.size() > 1)
    return isOnBaseline || last.Width() > kNarrowestText * last.look.size || IsMidSentence(last, next);
  if (last.look.isBold) return false;
  // A block of one line may be anything, such as the foot of the page, so there must be more signs of running text.
  constexpr double kNextLine = 2;  // of the size
  constexpr size_t kFewestLetters = 30;
  const auto isRightAbove = [&last](const LayoutLine& above) {
    return AreStacked(above, last) && AreAlike(above.look, last.look) &&
           above.baseline - last.baseline < kNextLine * last.look.size;
  };
  const bool isInText = index > 0 && last.text.size() >= kFewestLetters && isRightAbove(block.pageLines[index - 1]);
  const bool mayBeText = BeginsCaseless(next.text) && EndsOpen(last) && last.Width() > kNarrowestText * last.look.size;
  return isInText || BeginsSmall(next.text) || mayBeText || isOnBaseline;
}

bool BeginsAtFoot(const TextBlock& block) {
  constexpr int kLongestHeading = 2;
  const std::span<const LayoutLine> lines = block.pageLines;
  const int index = block.lines.front();
  const LayoutLine& line = lines[index];
  int above = index - 1;
  while (above >= 0 && index - above <= kLongestHeading && AreStacked(lines[above], line) &&
         lines[above].look.size > line.look.size && !AreAlike(lines[above].look, line.look))
    --above;
  const auto isText = [&](int other) {
    return other >= 0 && AreStacked(lines[other], line) && AreAlike(lines[other].look, line.look);
  };
  return block.lines.size() == 1 && EndsOpen(line) && HasWords(line) && isText(above) && isText(above - 1);
}

bool HasStop(std::u16string_view text) {
  // Dots that lead to the number of a page have blanks on both sides.
  for (size_t stop = text.find(u". "); stop != text.npos; stop = text.find(u". ", stop + 1))
    if (stop > 0 && text[stop - 1] != u' ') return true;
  return text.ends_with(u'.');
}

void JoinParted(const std::vector<FloatRect>& objects, const LineBreaking& breaking, std::vector<TextBlock>* blocks) {
  constexpr size_t kMostBetween = 20;
  std::vector<FloatRect> asides;
  for (const TextBlock& block : *blocks)
    if (block.isAside) asides.push_back(block.FirstLine().box);
  for (size_t i = 0; i < blocks->size(); ++i) {
    TextBlock& rest = (*blocks)[i];
    if (rest.IsBesideText()) continue;
    const auto isBetween = [&](const TextBlock& other) {
      return other.lines.empty() || other.IsBesideText() || !PageNumberOf(other.text).empty() ||
             (NamesObject(other.text) && IsCaption(other.text));
    };
    size_t next = i;
    while (next > 0 && i - next < kMostBetween && isBetween((*blocks)[next - 1])) --next;
    if (next == 0 || isBetween((*blocks)[next - 1])) continue;
    TextBlock& block = (*blocks)[next - 1];
    const auto isAmid = [&](const std::vector<FloatRect>& boxes) {
      return StandsBetween(boxes, block.LastLine().box, rest.FirstLine().box);
    };
    const bool isAroundText =
        std::ranges::any_of(blocks->begin() + next, blocks->begin() + i, &TextBlock::IsBesideText) || isAmid(asides);
    // Lines that follow each other with nothing between them were parted for a reason.
    const bool isNextLine = rest.lines.front() == block.lines.back() + 1;
    const bool isParted =
        isAroundText || ((!isNextLine || isAmid(objects)) && (HasStop(block.text) || HasStop(rest.text)));
    if (isParted && CanBeRest(rest, block, breaking) && GoesOnAcross(block, rest, breaking)) TakeRest(&rest, &block);
  }
  std::erase_if(*blocks, [](const TextBlock& block) { return block.lines.empty(); });
}

}  // namespace host
