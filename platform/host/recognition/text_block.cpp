#include "platform/host/recognition/text_block.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/captions.h"
#include "platform/host/recognition/line_breaking.h"
#include "platform/host/recognition/notes.h"
#include "platform/host/recognition/text_measures.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kIndent = 0.7;  // of the size

/// True for a line in which dots lead to a price or to pages; those to be filled in have the sentence go on behind
/// them.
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
      : lines_(lines), measures_(measures), breaking_(breaking) {
    FindNumbered();
  }

  std::vector<TextBlock> Make() {
    for (size_t i = 0; i < lines_.size(); ++i) {
      if (i == 0 || BeginsBlock(static_cast<int>(i))) {
        Finish();
        blocks_.emplace_back();
      }
      blocks_.back().lines.push_back(static_cast<int>(i));
    }
    Finish();
    return std::move(blocks_);
  }

 private:
  bool IsCode(const LayoutLine& line) const { return line.look.isFixed && !measures_.Body().isFixed; }
  /// Titles may be set in a font of fixed width too.
  bool IsLarge(const LayoutLine& line) const {
    constexpr double kClearlyLarger = 1.15;
    return line.look.size > kClearlyLarger * measures_.Body().size;
  }

  bool BeginsBlock(int index) const {
    const TextBlock& block = blocks_.back();
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if ((last.isFormula || next.isFormula) && !IsWithinText(index)) return true;
    if (IsCode(last) && IsCode(next) && IsLarge(last) == IsLarge(next) && next.baseline < last.baseline + 1)
      return !IsNextCode(last, next) || NamesTextBeside(index);
    if (!AreStacked(last, next))
      return !IsNextColumn(last, next) || !GoesOnAcross(block, lines_, index, lines_, breaking_);
    if (!AreAlike(last.look, next.look)) return true;
    if (IsApart(index) || EndsInValue(last.text)) return true;
    const bool isInSentence = IsMidSentence(last, next);
    // The lines of a caption may end anywhere, and hang.
    if (isInSentence && (NamesObject(lines_[block.lines.front()].text) || HangsBehindLabel(index))) return false;
    if (GoesOnInTitle(index) || (isInSentence && EndAtOneEdge(last, next))) return false;
    // A title above its paragraph, or the other way round; bold words within a text hardly keep to its lines.
    const bool isTitle = last.isAllBold && next.isAllPlain;
    if ((isTitle && !(isInSentence && breaking_.IsFull(lines_, index - 1, next))) ||
        (last.isAllPlain && next.isAllBold) || FollowsTitle(index))
      return true;
    if (next.label.kind == LineLabel::kBullet || breaking_.EndsEarly(lines_, index - 1, next)) return true;
    if (next.isChoice || LeavesChoice(index)) return true;
    if (isNumbered_[index] || IsFirstPart(last, next) || (next.isMarked && lines_[block.lines.front()].isMarked))
      return true;
    return LeavesItem(block, next) || FollowsOneLine(index) || (IsIndented(block, last, next) && !Hangs(index));
  }

  /// True for a formula with parts above each other in the middle of a paragraph, which goes on from edge to edge.
  bool IsWithinText(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return AreStacked(last, next) && std::abs(next.start - last.start) < kIndent * next.look.size &&
           IsMidSentence(last, next) && breaking_.IsFull(lines_, index - 1, next);
  }

  /// Beside a picture the lines of a paragraph become narrow, but keep their edge.
  static bool EndAtOneEdge(const LayoutLine& last, const LayoutLine& next) {
    constexpr double kHair = 0.1;  // of the size
    return last.label.kind == LineLabel::kNone && next.label.kind == LineLabel::kNone &&
           std::abs(last.end - next.end) < kHair * next.look.size;
  }

  /// True for the second line of a list item, flush with the text behind the label.
  bool HangsBehindLabel(int index) const {
    constexpr double kFlush = 0.1;  // of the size
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return last.label.kind != LineLabel::kNone && last.bodyStart - last.start > kIndent * next.look.size &&
           std::abs(next.start - last.bodyStart) < kFlush * next.look.size;
  }

  bool IsSetOff(const LayoutLine& line) const { return IsLarge(line) || (line.isAllBold && !measures_.Body().isBold); }

  /// The lines of a title end where its words make sense. There are few of them, one below the middle of the other or
  /// in one sentence.
  bool GoesOnInTitle(int index) const {
    constexpr int kMostLines = 3;
    constexpr double kBlank = 0.3;  // of the size: one that nobody sees may count at the end of a line
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if (next.label.kind != LineLabel::kNone || !HasLetter(next.text) || !IsSetOff(last) || !IsSetOff(next))
      return false;
    const double em = next.look.size;
    const bool isCentered = std::abs(next.start - last.start) > em && !next.text.ends_with(u'.') &&
                            std::abs((next.start + next.end) - (last.start + last.end)) < kBlank * em;
    if (!isCentered && (!IsMidSentence(last, next) || last.Width() < next.Width())) return false;
    const auto areOfOneTitle = [&](int lower) {
      return DistanceOf(lower) > 0 && IsSetOff(lines_[lower]) && lines_[lower].isAllBold == next.isAllBold &&
             !IsApart(lower);
    };
    int first = index;
    int end = index + 1;
    while (index - first < kMostLines && areOfOneTitle(first)) --first;
    while (end - index < kMostLines && areOfOneTitle(end)) ++end;
    return first < index && end - first <= kMostLines;
  }

  /// True for running text below a single line of another typeface.
  bool FollowsTitle(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    const size_t face = measures_.Body().face;
    return blocks_.back().lines.size() == 1 && last.look.face != 0 && last.look.face != face &&
           next.look.face == face && HasLetter(next.text.substr(0, 1)) && !BeginsSmall(next.text);
  }

  /// Where two lines stand in above one that doesn't, each of them begins a paragraph.
  bool FollowsOneLine(int index) const {
    constexpr double kHair = 0.1;  // of the size
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if (blocks_.back().lines.size() > 1 || last.label.kind != LineLabel::kNone || DistanceOf(index + 1) == 0 ||
        IsApart(index + 1))
      return false;
    const LayoutLine& after = lines_[index + 1];
    return std::abs(next.start - last.start) < kHair * next.look.size &&
           next.start - after.start > kIndent * next.look.size && breaking_.IsFull(lines_, index, after);
  }

  /// After an item of one line the text goes on below its label: the items above show whether theirs stands in.
  bool LeavesItem(const TextBlock& block, const LayoutLine& next) const {
    constexpr ptrdiff_t kNear = 8;
    const LayoutLine& item = lines_[block.lines.front()];
    const double indent = kIndent * next.look.size;
    if (block.lines.size() > 1 || item.label.kind == LineLabel::kNone || next.start > item.start + indent) return false;
    return std::any_of(blocks_.end() - std::min(kNear, std::ssize(blocks_)), blocks_.end(),
                       [&](const TextBlock& other) {
                         const LayoutLine& first = lines_[other.lines.front()];
                         return other.lines.size() > 1 && first.label.kind == item.label.kind &&
                                first.label.style == item.label.style && std::abs(first.start - item.start) < indent &&
                                lines_[other.lines[1]].start > item.start + indent;
                       });
  }

  /// True for "4.1" right below "4.".
  static bool IsFirstPart(const LayoutLine& last, const LayoutLine& next) {
    const auto depthOf = [](const LineLabel& label) { return label.kind == LineLabel::kNumber ? 1 : label.depth; };
    return next.label.kind == LineLabel::kSection && next.label.value <= 1 && last.label.kind != LineLabel::kNone &&
           depthOf(next.label) == depthOf(last.label) + 1;
  }

  /// The text begins again below the check box of the line above.
  bool LeavesChoice(int index) const {
    const LayoutLine& choice = lines_[blocks_.back().lines.front()];
    const LayoutLine& next = lines_[index];
    return choice.isChoice && next.start < choice.start - kIndent * next.look.size && !MayRunOn(index);
  }

  /// From the line above, when both are lines of one text; 0 otherwise.
  double DistanceOf(int index) const {
    if (index < 1 || index >= std::ssize(lines_)) return 0;
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    return AreStacked(last, next) && AreAlike(last.look, next.look) ? last.baseline - next.baseline : 0;
  }

  /// Documents have texts of several line spacings: what counts are the lines just above and below.
  bool IsApart(int index) const {
    constexpr double kWider = 1.2;
    const double distance = lines_[index - 1].baseline - lines_[index].baseline - RoomOfRaised(index);
    for (const int other : {index - 1, index + 1})
      if (const double near = DistanceOf(other); near > 0.9 * lines_[index].look.size && distance > kWider * near)
        return true;
    return distance > kWider * measures_.Leading(lines_[index].look.size) &&
           !breaking_.IsLineSpacing(distance, lines_[index].look.size);
  }

  /// How much room raised signs may have taken above a line in which a sentence goes on: many programs move the line
  /// down by that.
  double RoomOfRaised(int index) const {
    const LayoutLine& next = lines_[index];
    return next.raised > 0 && MayRunOn(index) ? next.raised : 0;
  }

  /// The line above ends in a sentence, where there was no room for the next word.
  bool MayRunOn(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const char16_t end = last.text.empty() ? 0 : last.text.back();
    return (IsLetter(end) || end == u',' || end == u'-') && breaking_.IsFull(lines_, index - 1, lines_[index]);
  }

  /// A line that stands in goes on when there was no room for it above and the next ones stand in too, as in lists of
  /// books.
  bool Hangs(int index) const {
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& next = lines_[index];
    if (blocks_.back().lines.size() > 1 || next.start < last.start || !breaking_.IsFull(lines_, index - 1, next))
      return false;
    if (DistanceOf(index + 1) == 0 || IsApart(index + 1)) return true;
    const LayoutLine& after = lines_[index + 1];
    return std::abs(after.start - next.start) < kIndent * next.look.size || !breaking_.IsFull(lines_, index, after);
  }

  static bool IsNextColumn(const LayoutLine& last, const LayoutLine& next) {
    return next.baseline > last.baseline && (next.start > last.end || next.end < last.start);
  }

  /// Running text can begin a line with a number, but hardly another one below it with the next number.
  void FindNumbered() {
    constexpr size_t kNear = 40;
    constexpr size_t kNearInContents = 4;  // sections are named within their text, too
    isNumbered_.resize(lines_.size());
    for (size_t i = 0; i < lines_.size(); ++i) {
      const LayoutLine& line = lines_[i];
      const bool isSection = line.label.kind == LineLabel::kSection;
      const bool isNumber = isSection || (line.label.kind == LineLabel::kNumber && !line.label.IsBareNumber());
      if (!isNumber && (line.label.kind != LineLabel::kDash || !line.label.hangs)) continue;
      LineLabel following = line.label;
      following.value += isNumber;
      for (size_t next = i + 1; next < std::min(i + (isSection ? kNearInContents : kNear), lines_.size()); ++next) {
        if (lines_[next].label != following || std::abs(lines_[next].start - line.start) > line.look.size) continue;
        isNumbered_[i] = isNumbered_[next] = true;
        break;
      }
    }
  }

  /// Blank lines belong to program text.
  bool IsNextCode(const LayoutLine& last, const LayoutLine& next) const {
    const double lines = (last.baseline - next.baseline) / measures_.Leading(next.look.size);
    return lines < 5.5 && std::abs(lines - std::round(lines)) < 0.12;
  }

  /// True for a note in the margin that is in the letters of program text, as manuals name their commands.
  bool NamesTextBeside(int index) const {
    constexpr double kOneLine = 0.3;  // of the size
    if (index + 1 == std::ssize(lines_)) return false;
    const LayoutLine& note = lines_[index];
    const LayoutLine& text = lines_[index + 1];
    return !IsCode(text) && text.start > note.end &&
           std::abs(text.baseline - note.baseline) < kOneLine * note.look.size;
  }

  static bool IsIndented(const TextBlock& block, const LayoutLine& last, const LayoutLine& next) {
    const double em = next.look.size;
    const double step = next.start - last.start;
    const bool isCentered = std::abs((next.start + next.end) - (last.start + last.end)) < 0.1 * em;
    if (std::abs(step) < kIndent * em || isCentered) return false;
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
    const LayoutLine& first = lines_[block.lines.front()];
    block.look = first.look;
    const int index = block.lines.front();
    block.isInFormula = first.isFormula || (index > 0 && lines_[index - 1].isFormula && BeginsSmall(first.text));
    block.label = first.label;
    block.start = first.start;
    block.bodyStart = first.bodyStart;
    constexpr size_t kLongestTitle = 3;
    block.isCode = IsCode(first) && !(IsLarge(first) && block.lines.size() <= kLongestTitle);
    if (block.isCode) block.label = {};  // signs and numbers of program text make no list
    for (int index : block.lines) {
      const LayoutLine& line = lines_[index];
      if (!block.text.empty()) block.text += u' ';
      block.text += line.text;
      block.look.isBold &= line.look.isBold;
      block.markedNames += line.markedNames;
    }
    if (block.lines.size() > 1 && block.label.kind == LineLabel::kNone)
      block.start = block.bodyStart = lines_[block.lines[1]].start;
    if (block.lines.size() > 1 && block.label.kind != LineLabel::kNone)
      block.bodyStart = std::min(block.bodyStart, lines_[block.lines[1]].start);
    if (!IsBesideLast(block.lines.front())) column_ = measures_.ColumnStart(first.start);
    block.start -= column_;
    block.bodyStart -= column_;
    block.end = lines_[block.lines.back()].end - column_;
  }

  /// True for the next text of a row, such as the answers to choose from. It is in the column of the first one.
  bool IsBesideLast(int index) const {
    constexpr double kOneBaseline = 0.1;  // of the size
    if (index == 0) return false;
    const LayoutLine& last = lines_[index - 1];
    const LayoutLine& line = lines_[index];
    return line.start > last.end && std::abs(line.baseline - last.baseline) < kOneBaseline * line.look.size;
  }

  const std::vector<LayoutLine>& lines_;
  const TextMeasures& measures_;
  const LineBreaking& breaking_;
  std::vector<bool> isNumbered_;
  std::vector<TextBlock> blocks_;
  /// Where the column of the last block begins.
  double column_ = 0;
};

bool Hangs(const TextBlock& block, const std::vector<LayoutLine>& lines) {
  return block.lines.size() > 1 &&
         lines[block.lines[1]].start > lines[block.lines[0]].start + kIndent * block.look.size;
}

void FindListed(const std::vector<LayoutLine>& lines, std::vector<TextBlock>* blocks) {
  constexpr ptrdiff_t kFewest = 3;
  constexpr double kNextLine = 1.5;  // of the size
  const auto isNext = [&](const TextBlock& last, const TextBlock& next) {
    const LayoutLine& upper = lines[last.lines.front()];
    const LayoutLine& lower = lines[next.lines.front()];
    LineLabel following = last.label;
    ++following.value;
    return last.lines.size() == 1 && last.label.kind == LineLabel::kNumber && next.label == following &&
           AreStacked(upper, lower) && upper.baseline - lower.baseline < kNextLine * lower.look.size;
  };
  for (auto begin = blocks->begin(); begin != blocks->end();) {
    auto end = begin + 1;
    while (end != blocks->end() && isNext(end[-1], *end)) ++end;
    const bool isList =
        end - begin >= kFewest && std::any_of(begin, end, [](const TextBlock& block) { return !block.look.isBold; });
    for (; begin != end; ++begin) begin->isListed = isList;
  }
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

}  // namespace

bool GoesOnAcross(const TextBlock& block, const std::vector<LayoutLine>& lines, int nextIndex,
                  const std::vector<LayoutLine>& nextLines, const LineBreaking& breaking) {
  const int index = block.lines.back();
  const LayoutLine& last = lines[index];
  const LayoutLine& next = nextLines[nextIndex];
  if (last.isFormula || next.isFormula) return false;
  if (!AreAlike(last.look, next.look) || last.look.isFixed != next.look.isFixed || IsCaption(next.text)) return false;
  if (last.look.isFixed) return true;
  if (last.look.isBold != next.look.isBold) return false;
  LineLabel following = block.label;
  ++following.value;
  if (block.label.kind == LineLabel::kNumber && next.label == following) return false;
  if (next.label.kind == LineLabel::kBullet || breaking.EndsColumnEarly(lines, index, next)) return false;
  // Parts of a formula stand beside each other.
  constexpr double kBeside = 3;  // of the size
  const bool isBeside = &lines == &nextLines && std::abs(next.baseline - last.baseline) < kBeside * last.look.size;
  if (!isBeside && !Hangs(block, lines) && StandsIn(nextLines, nextIndex, breaking)) return false;
  // Names and addresses stand side by side in short lines, and so do a formula and its number, but on one baseline.
  constexpr double kNarrowestText = 12;  // of the size
  const bool isOnBaseline = isBeside && std::abs(next.baseline - last.baseline) < last.look.size;
  if (block.lines.size() > 1)
    return isOnBaseline || last.Width() > kNarrowestText * last.look.size || BeginsSmall(next.text);
  if (last.look.isBold) return false;
  // One line may be anything, such as the foot of the page.
  constexpr double kNextLine = 2;  // of the size
  constexpr size_t kFewestLetters = 30;
  const bool isInText = index > 0 && last.text.size() >= kFewestLetters && AreStacked(lines[index - 1], last) &&
                        AreAlike(lines[index - 1].look, last.look) &&
                        lines[index - 1].baseline - last.baseline < kNextLine * last.look.size;
  return isInText || BeginsSmall(next.text) || isBeside;
}

std::vector<TextBlock> MakeBlocks(const std::vector<LayoutLine>& lines, const TextMeasures& measures,
                                  const LineBreaking& breaking) {
  std::vector<TextBlock> blocks = BlockMaker(lines, measures, breaking).Make();
  FindListed(lines, &blocks);
  FindNotes(lines, measures.Body(), &blocks);
  JoinAroundNotes(lines, breaking, &blocks);
  return blocks;
}

}  // namespace host
