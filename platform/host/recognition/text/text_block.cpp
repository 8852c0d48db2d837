#include "platform/host/recognition/text/text_block.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/page_number.h"
#include "platform/host/recognition/text/across_columns.h"
#include "platform/host/recognition/text/hanging_lines.h"
#include "platform/host/recognition/text/line_breaking.h"
#include "platform/host/recognition/text/line_gaps.h"
#include "platform/host/recognition/text/notes.h"
#include "platform/host/recognition/text/numbered_lines.h"
#include "platform/host/recognition/text/quote_lines.h"
#include "platform/host/recognition/text/text_measures.h"
#include "platform/host/recognition/text/title_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the line ends in a price or in pages to which dots lead. Behind dots that are to be filled in the sentence
/// goes on.
bool EndsInValue(std::u16string line) {
  constexpr std::u16string_view kDots = u"....";
  constexpr size_t kLongest = 20;  // without blanks
  std::erase(line, u' ');
  const size_t dots = line.rfind(kDots);
  if (dots == line.npos) return false;
  const std::u16string_view value = std::u16string_view(line).substr(dots + kDots.size());
  return value.size() <= kLongest && !BeginsSmall(value) && !value.ends_with(u',') &&
         value.find_first_of(u"0123456789") != value.npos;
}

class BlockMaker {
 public:
  BlockMaker(const std::vector<LayoutLine>& lines, const TextMeasures& measures, const LineBreaking& breaking)
      : lines_(lines),
        measures_(measures),
        breaking_(breaking),
        gaps_(lines, measures, breaking),
        titles_(lines, measures, gaps_),
        isNumbered_(FindNumbered(lines)),
        hanging_(FindHanging(lines, breaking)),
        quotes_(FindQuotes(lines, measures.Body())) {}

  std::vector<TextBlock> Make() {
    for (int i = 0; i < std::ssize(lines_); ++i) {
      if (i > 0 && !BeginsBlock(i)) {
        blocks_.back().lines.push_back(i);
        continue;
      }
      const bool isInMenu = i > 0 && GoesOnInMenu(i);
      if (isInMenu) blocks_.back().isInMenu = true;
      Finish();
      blocks_.push_back(BlockFrom(i));
      blocks_.back().isInMenu = isInMenu;
    }
    Finish();
    return std::move(blocks_);
  }

 private:
  TextBlock BlockFrom(int line) const {
    TextBlock block;
    block.pageLines = lines_;
    block.lines = {line};
    block.look = lines_[line].look;
    block.label = lines_[line].label;
    return block;
  }
  bool IsCode(const LayoutLine& line) const { return line.look.isFixed && !measures_.Body().isFixed; }
  /// Whether the line consists of dots or strokes that an answer is written on.
  static bool IsToFillIn(const LayoutLine& line) {
    return line.text.find_first_not_of(std::u16string(kLeaders) + u' ') == line.text.npos;
  }
  /// Whether the text ends in the first part of a word, whose rest begins the next line.
  static bool EndsInHyphen(std::u16string_view text) {
    return text.size() > 1 && (text.back() == u'-' || text.back() == u'\u00AD') && IsLetter(text[text.size() - 2]);
  }
  /// Whether a date such as "2024-05-17" goes on from one text to the next.
  static bool IsInDate(std::u16string_view last, std::u16string_view next) {
    const auto isDigit = [](std::u16string_view text, size_t place) {
      return place < text.size() && IsDigit(text[place]);
    };
    return last.ends_with(u'-') && isDigit(last, last.size() - 2) && isDigit(next, 0) && isDigit(next, 1) &&
           !isDigit(next, 2);
  }
  bool BeginsBlock(int index) const {
    const TextBlock& block = blocks_.back();
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if (quotes_[index] > 0) return quotes_[index] != quotes_[index - 1];
    if (next.isPaired || ((last.isFormula || next.isFormula) && !IsWithinText(index))) return true;
    if (IsCode(last) && IsCode(next) && titles_.IsLarge(last) == titles_.IsLarge(next) &&
        next.baseline < last.baseline + 1)
      return !IsNextCode(last, next) || NamesTextBeside(index);
    if (!AreStacked(last, next))
      return !GoesOnBesideBox(index) &&
             (!IsNextColumn(last, next) || !GoesOnAcross(block, BlockFrom(index), breaking_));
    if (last.isFramed != next.isFramed) return true;
    if (last.points > 0 && (next.points > 0 || IsToFillIn(next))) return true;
    if (last.isQuestion && IsCapital(next.text.front())) return true;
    if (titles_.GoesOnInNumbered(block, index)) return false;
    if (!AreAlike(last.look, next.look)) return true;
    if (hanging_[index - 1] != Hanging::kNone && hanging_[index] == Hanging::kBegins) return true;
    if (hanging_[index - 1] == Hanging::kBegins && hanging_[index] == Hanging::kGoesOn) return false;
    if (gaps_.IsApart(index) || EndsInValue(last.text) || LeadsToPage(last.text) || AreEntries(last, next)) return true;
    const bool isInSentence = IsMidSentence(last, next);
    if (GoesOnInMenu(index)) return true;
    // The second part of a compound may begin with a capital. So may a note in the margin, but that stands further out.
    const bool isCompound = IsCapital(next.text.front()) && next.start > last.start - kIndent * next.look.size;
    if ((EndsInHyphen(last.text) && (isInSentence || isCompound)) || IsInDate(last.text, next.text)) return false;
    // The lines of a caption may end anywhere, and hang.
    if (isInSentence && NamesObject(block.FirstLine().text)) return false;
    // A line that hangs behind a label goes on with the item. A numbered one may be an item that completes the
    // sentence.
    if (isInSentence && HangsBehindLabel(index) && !isNumbered_[index]) return false;
    // Where each item has a bullet, a small letter without one begins none, however much room was left above.
    if (isInSentence && last.label.kind == LineLabel::kBullet && next.label.kind == LineLabel::kNone) return false;
    if (titles_.GoesOn(index) || (isInSentence && EndAtOneEdge(last, next))) return false;
    // Bold lines above plain ones are a title and its paragraph, or the other way round. Bold words within a text
    // hardly keep to its lines.
    const bool isTitle = last.isAllBold && next.isAllPlain;
    if ((isTitle && !(isInSentence && breaking_.IsFull(lines_, index - 1, next))) ||
        (last.isAllPlain && next.isAllBold) || titles_.IsBelow(block, index))
      return true;
    if (next.label.kind == LineLabel::kBullet || breaking_.EndsEarly(lines_, index - 1, next)) return true;
    if (next.isChoice || LeavesChoice(index)) return true;
    if ((isNumbered_[index] && !EndsSentence(index)) || IsFirstPart(last, next) ||
        (next.isMarked && block.FirstLine().isMarked))
      return true;
    if ((isInSentence && GoesOnBelowPicture(index)) || GoesOnBesideBox(index)) return false;
    return LeavesItem(block, next) || FollowsOneLine(index) ||
           (IsIndented(block, last, next) && !Hangs(index) && !titles_.GoesOnAtOuterEdge(block, index));
  }

  /// Whether the last block is one link, and the line another one right below it that leads elsewhere. Behind other
  /// words, as in a list of sources, links may just fill their lines.
  bool GoesOnInMenu(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return last.target != 0 && next.target != 0 && last.target != next.target && AreStacked(last, next) &&
           AreAlike(last.look, next.look) && !gaps_.IsApart(index) && !IsMidSentence(last, next) &&
           std::ranges::all_of(blocks_.back().lines, [&](int line) { return lines_[line].target == last.target; });
  }

  /// Whether the line begins with no label. A year is none.
  static bool MayBeEntry(const LayoutLine& line) {
    return line.label.kind == LineLabel::kNone ||
           HasYear(std::u16string_view(line.text).substr(0, line.text.find(u' ')));
  }

  /// Whether both lines are entries of a list such as a programme: names with what is said of each in a column of its
  /// own. The next line may also be a name with nothing beside it, or text that goes on further out.
  bool AreEntries(const LayoutLine& last, const LayoutLine& next) const {
    constexpr double kNarrowestText = 15;  // of the size
    const double em = next.look.size;
    if (!last.IsRow() || !MayBeEntry(last) || !MayBeEntry(next) || KeepsSentenceOpen(last.text.back())) return false;
    // Words of justified text may stand far apart, too, and around a hole in it right below each other.
    if (next.IsRow())
      return std::abs(*last.valueStart - *next.valueStart) < kFlush * em &&
             !(IsLetter(last.text.back()) && EndAtOneEdge(last, next));
    const auto isAlike = [&](const LayoutLine& other) {
      return &other != &last && other.IsRow() && std::abs(other.start - last.start) < kFlush * em &&
             std::abs(*other.valueStart - *last.valueStart) < kFlush * em;
    };
    const bool isName = std::abs(next.start - last.start) < kFlush * em && next.end < *last.valueStart;
    const char16_t first = next.text.front();
    return (isName || next.start < last.start - kIndent * em) && (IsCapital(first) || !IsLetter(first)) &&
           *last.valueStart - last.start < kNarrowestText * em && std::ranges::any_of(lines_, isAlike);
  }

  /// Whether a formula with parts above each other stands here in the middle of a paragraph, which goes on from edge to
  /// edge.
  bool IsWithinText(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return AreStacked(last, next) && std::abs(next.start - last.start) < kIndent * next.look.size &&
           IsMidSentence(last, next) && breaking_.IsFull(lines_, index - 1, next);
  }

  /// Whether both lines end at one edge. Beside a picture the lines of a paragraph become narrow, but keep their edge.
  static bool EndAtOneEdge(const LayoutLine& last, const LayoutLine& next) {
    return last.label.kind == LineLabel::kNone && next.label.kind == LineLabel::kNone &&
           std::abs(last.end - next.end) < kFlush * next.look.size;
  }

  /// Whether a paragraph goes on further out because a picture on its left has ended. What follows a list begins
  /// further out, too, and so does a term whose text stands in below it.
  bool GoesOnBelowPicture(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    const bool isTerm = !next.text.ends_with(u'.') && index + 1 < std::ssize(lines_) &&
                        lines_[index + 1].start > next.start + kIndent * next.look.size;
    return !isTerm && blocks_.back().FirstLine().label.kind == LineLabel::kNone && next.start < last.start &&
           breaking_.IsFull(lines_, index - 1, next);
  }

  /// Whether a paragraph goes on beside a box on its left, or below that. Beside the box it stands further in, so maybe
  /// no line stands below the other one.
  bool GoesOnBesideBox(int index) const {
    constexpr double kSameLine = 0.5;      // of the size
    constexpr double kNextLine = 2;        // of the size
    constexpr double kNarrowestText = 12;  // of the size
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    const LayoutLine& inner = last.start > next.start ? last : next;
    const double distance = (last.baseline - next.baseline) / next.look.size;
    if (distance < kSameLine || distance > kNextLine || last.label.kind != LineLabel::kNone || last.IsRow() ||
        last.Width() < kNarrowestText * last.look.size || !IsMidSentence(last, next) ||
        !HeardTextOf(last).GoesOnIn(HeardTextOf(next)) || !breaking_.IsFull(lines_, index - 1, next))
      return false;
    const auto isBeside = [&](const LayoutLine& line) {
      return line.end < inner.start && std::abs(line.baseline - inner.baseline) < kNextLine * inner.look.size;
    };
    // Each of both lines may go on in its own column instead.
    const auto isInColumn = [&](const LayoutLine& line) {
      return &line != &last && &line != &next &&
             (HeardTextOf(line).GoesOnBelow(HeardTextOf(next)) ||
              (line.baseline > next.baseline - next.look.size && HeardTextOf(last).GoesOnBelow(HeardTextOf(line))));
    };
    return std::ranges::any_of(lines_, isBeside) && std::ranges::none_of(lines_, isInColumn);
  }

  /// Whether the line is the second one of a list item, flush with the text behind the label.
  bool HangsBehindLabel(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return last.label.kind != LineLabel::kNone && last.bodyStart - last.start > kIndent * next.look.size &&
           std::abs(next.start - last.bodyStart) < kFlush * next.look.size;
  }

  /// Whether the line above is a paragraph of its own. Where two lines stand in above one that doesn't, each of them
  /// begins a paragraph.
  bool FollowsOneLine(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if (blocks_.back().lines.size() > 1 || last.label.kind != LineLabel::kNone || gaps_.DistanceOf(index + 1) == 0 ||
        gaps_.IsApart(index + 1))
      return false;
    const LayoutLine& after = lines_[index + 1];
    return std::abs(next.start - last.start) < kFlush * next.look.size &&
           next.start - after.start > kIndent * next.look.size && breaking_.IsFull(lines_, index, after);
  }

  /// Whether the text goes on behind an item of one line, below its label. The items above show whether the text of an
  /// item stands in.
  bool LeavesItem(const TextBlock& block, const LayoutLine& next) const {
    constexpr ptrdiff_t kNear = 8;
    const LayoutLine& item = block.FirstLine();
    const double indent = kIndent * next.look.size;
    if (block.lines.size() > 1 || item.label.kind == LineLabel::kNone || next.start > item.start + indent) return false;
    return std::any_of(blocks_.end() - std::min(kNear, std::ssize(blocks_)), blocks_.end(),
                       [&](const TextBlock& other) {
                         const LayoutLine& first = other.FirstLine();
                         return other.lines.size() > 1 && first.label.kind == item.label.kind &&
                                first.label.style == item.label.style && std::abs(first.start - item.start) < indent &&
                                other.Line(1).start > item.start + indent;
                       });
  }

  /// Whether the next line is the first part of the last one, as "4.1" is right below "4.".
  static bool IsFirstPart(const LayoutLine& last, const LayoutLine& next) {
    const auto depthOf = [](const LineLabel& label) { return label.kind == LineLabel::kNumber ? 1 : label.depth; };
    return next.label.kind == LineLabel::kSection && next.label.value <= 1 && last.label.kind != LineLabel::kNone &&
           depthOf(next.label) == depthOf(last.label) + 1;
  }

  /// Whether the line begins with the number that a sentence ends in, such as "2." below "as we saw in part". No list
  /// counts up to it.
  bool EndsSentence(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return next.label.kind == LineLabel::kNumber && next.label.value > 1 && IsSmall(last.text.back()) &&
           breaking_.IsFull(lines_, index - 1, next) &&
           std::none_of(lines_.begin(), lines_.begin() + index,
                        [&](const LayoutLine& line) { return line.label.IsFollowedBy(next.label); });
  }

  /// Whether the line leaves the choice above: it begins below the check box, and not below the words beside that.
  bool LeavesChoice(int index) const {
    const LayoutLine& choice = blocks_.back().FirstLine();
    const LayoutLine& next = lines_[index];
    return choice.isChoice && next.start < choice.start - kIndent * next.look.size && !gaps_.MayRunOn(index);
  }

  /// Whether a line that stands in goes on with the one above, as in lists of books. There was no room for it above,
  /// and the next ones stand in, too.
  bool Hangs(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if (blocks_.back().lines.size() > 1 || next.start < last.start || !breaking_.IsFull(lines_, index - 1, next))
      return false;
    if (gaps_.DistanceOf(index + 1) == 0 || gaps_.IsApart(index + 1)) return true;
    const LayoutLine& after = lines_[index + 1];
    return std::abs(after.start - next.start) < kIndent * next.look.size || !breaking_.IsFull(lines_, index, after);
  }

  static bool IsNextColumn(const LayoutLine& last, const LayoutLine& next) {
    return next.baseline > last.baseline && (next.start > last.end || next.end < last.start);
  }

  /// Whether the next line stands one or more whole lines below the last one. Blank lines belong to program text.
  bool IsNextCode(const LayoutLine& last, const LayoutLine& next) const {
    const double lines = (last.baseline - next.baseline) / measures_.Leading(next.look.size);
    return lines < 5.5 && std::abs(lines - std::round(lines)) < 0.12;
  }

  /// Whether the line is a note in the margin in the letters of program text, as manuals name their commands.
  bool NamesTextBeside(int index) const {
    constexpr double kOneLine = 0.3;  // of the size
    if (index + 1 == std::ssize(lines_)) return false;
    const LayoutLine& note = lines_[index];
    const LayoutLine& text = lines_[index + 1];
    return !IsCode(text) && text.start > note.end &&
           std::abs(text.baseline - note.baseline) < kOneLine * note.look.size;
  }

  /// Whether the last two lines of the block begin flush and end anywhere. Then they are not centred, whatever the next
  /// one looks like.
  bool IsFlushLeft(const TextBlock& block) const {
    if (block.lines.size() < 2) return false;
    const LayoutLine& before = block.Line(block.lines.size() - 2);
    const LayoutLine& last = block.LastLine();
    const double em = last.look.size;
    return std::abs(before.start - last.start) < kFlush * em &&
           std::abs(before.start + before.end - last.start - last.end) > kFlush * em;
  }

  bool IsIndented(const TextBlock& block, const LayoutLine& last, const LayoutLine& next) const {
    constexpr double kBlank = 0.3;  // of the size: one at the end of a line counts
    const double em = next.look.size;
    const double step = next.start - last.start;
    const bool isCentered = std::abs((next.start + next.end) - (last.start + last.end)) < kBlank * em;
    if (std::abs(step) < kIndent * em || (isCentered && !IsFlushLeft(block))) return false;
    // The text of an item may begin with an indent of its own.
    if (block.lines.size() == 1 && last.label.kind != LineLabel::kNone && step > 0 && next.start < last.bodyStart + em)
      return false;
    // The first line of a paragraph may stand out on either side.
    if (block.lines.size() > 1) return true;
    return step > 0 && std::abs(next.start - last.bodyStart) > kIndent * em;
  }

  void Finish() {
    if (blocks_.empty()) return;
    TextBlock& block = blocks_.back();
    const LayoutLine& first = block.FirstLine();
    block.look = first.look;
    block.label = first.label;
    block.start = first.start;
    block.bodyStart = first.bodyStart;
    constexpr size_t kLongestTitle = 3;  // it may be set in a font of fixed width too
    block.isCode = IsCode(first) && !(titles_.IsLarge(first) && block.lines.size() <= kLongestTitle);
    if (block.isCode) block.label = {};  // signs and numbers of program text make no list
    for (int index : block.lines) {
      const LayoutLine& line = lines_[index];
      if (!block.text.empty()) block.text += u' ';
      block.text += line.text;
      block.look.isBold &= line.look.isBold;
      block.markedNames += line.markedNames;
    }
    // The name of a constant is always in capitals, so that these say nothing.
    block.look.isInCapitals = IsInCapitals(block.text) && block.text.find(u'_') == block.text.npos;
    if (block.lines.size() > 1 && block.label.kind == LineLabel::kNone)
      block.start = block.bodyStart = block.Line(1).start;
    if (block.lines.size() > 1 && block.label.kind != LineLabel::kNone)
      block.bodyStart = std::min(block.bodyStart, block.Line(1).start);
    const bool isBesideLast = IsBesideLast(block.lines.front());
    block.isDate = isBesideLast && HasYear(block.text);
    if (!isBesideLast) column_ = measures_.ColumnStart(first.start);
    block.column = column_;
    block.start -= column_;
    block.bodyStart -= column_;
    block.end = block.LastLine().end - column_;
  }

  /// Whether the line is the next text of a row, such as the answers to choose from. It is in the column of the first
  /// one.
  bool IsBesideLast(int index) const {
    constexpr double kOneBaseline = 0.1;  // of the size
    if (index == 0) return false;
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& line = lines_[index];
    return line.start > last.end && std::abs(line.baseline - last.baseline) < kOneBaseline * line.look.size;
  }

  static constexpr double kFlush = 0.1;  // of the size

  const std::vector<LayoutLine>& lines_;
  const TextMeasures& measures_;
  const LineBreaking& breaking_;
  const LineGaps gaps_;
  const TitleLines titles_;
  const std::vector<bool> isNumbered_;
  const std::vector<Hanging> hanging_;
  const std::vector<int> quotes_;
  /// All blocks so far. Of the last one only its lines, and the look and the label of the first, are known until it is
  /// finished.
  std::vector<TextBlock> blocks_;
  /// Where the column of the last block begins.
  double column_ = 0;
};

}  // namespace

bool TextBlock::IsInFormula() const {
  const int index = lines.front();
  return FirstLine().isFormula || (index > 0 && pageLines[index - 1].isFormula && BeginsSmall(FirstLine().text));
}

std::vector<TextBlock> MakeBlocks(const std::vector<LayoutLine>& lines, const TextMeasures& measures,
                                  const LineBreaking& breaking) {
  std::vector<TextBlock> blocks = BlockMaker(lines, measures, breaking).Make();
  FindListed(&blocks);
  // Beside larger text, an index or program text that most letters are in is no note.
  FindNotes(measures.MostUsed(), &blocks);
  FindAsides(measures.Body(), &blocks);
  return blocks;
}

}  // namespace host
