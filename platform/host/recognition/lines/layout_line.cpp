#include "platform/host/recognition/lines/layout_line.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/calendar_days.h"
#include "platform/host/recognition/lines/formula_lines.h"
#include "platform/host/recognition/lines/gutters.h"
#include "platform/host/recognition/lines/initials.h"
#include "platform/host/recognition/lines/line_order.h"
#include "platform/host/recognition/lines/line_traits.h"
#include "platform/host/recognition/lines/margin_numbers.h"
#include "platform/host/text_page/accents.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

class LineMaker {
 public:
  LineMaker(const PagePieces& page, bool isRightToLeft)
      : page_(page), isRightToLeft_(isRightToLeft), fields_(page.Fields()) {}

  std::vector<LayoutLine> Make(const std::vector<int>& texts, std::span<const FloatRect> tables,
                               std::span<const FloatRect> pictures) {
    const Gutters gutters(page_, texts, tables, pictures);
    gutters_ = &gutters;
    for (size_t i = 0; i < texts.size(); ++i) Add(std::span(texts).subspan(i));
    for (const PartedLine& parted : std::views::reverse(parted_))
      if (parted.rest > 0) Join(&lines_[parted.rest], &lines_[parted.line]);
    JoinLateWords();
    JoinLabels();
    const LineTraits traits(page_, isRightToLeft_);
    for (LayoutLine& line : lines_) {
      OrderLine(page_, isRightToLeft_, &line.pieces);
      traits.Read(&line);
    }
    JoinFormulas(page_, traits, &lines_);
    JoinInitials(&lines_);
    JoinDays(page_, days_, &lines_);
    return std::move(lines_);
  }

 private:
  /// Adds the first of the texts to the last line, or begins a new line with it. The others are those that follow.
  void Add(std::span<const int> texts) {
    const int index = texts.front();
    const TextPiece& piece = page_.texts[index];
    if (lines_.empty() || !GoesOn(lines_.back(), texts)) {
      const bool isAmid = !lines_.empty() && IsAmidLine(lines_.back(), texts);
      // A note in the margin ends where the next line begins in another place.
      isNote_ =
          isAmid || (!lines_.empty() && (isNote_ ? std::abs(lines_.back().box.left - piece.box.left) < kFlush
                                                 : std::abs(lines_.back().baseline - piece.baseline) < piece.size / 2 &&
                                                       IsNoteBeside(lines_.back(), texts)));
      if (isAmid) parted_.push_back({lines_.size() - 1, 0});
      if (!parted_.empty() && parted_.back().rest == 0 && IsRightBehind(lines_[parted_.back().line], piece))
        parted_.back().rest = lines_.size();
      lines_.emplace_back();
      lines_.back().baseline = piece.baseline;
      lines_.back().look.size = piece.size;
    }
    LayoutLine& line = lines_.back();
    // The accent of a capital letter stands higher than the line, so the letter behind it sets the baseline.
    const bool isBehindAccent = line.pieces.size() == 1 && IsAccent(page_.texts[line.pieces.front()].text);
    if (piece.size > 1.05 * line.look.size || isBehindAccent) {  // raised and lowered text is smaller
      line.baseline = piece.baseline;
      line.look.size = piece.size;
    }
    line.pieces.push_back(index);
    line.box = Union(line.box, piece.box);
  }

  /// Returns the first texts, as long as they run on in one size and on one baseline. Those beyond the width `most`
  /// don't matter.
  std::span<const int> RunOf(std::span<const int> texts, double most) const {
    const TextPiece& first = page_.texts[texts.front()];
    FloatRect run = first.box;
    size_t count = 1;
    for (; count < texts.size() && run.right - run.left <= most; ++count) {
      const TextPiece& next = page_.texts[texts[count]];
      if (next.size != first.size || std::abs(next.baseline - first.baseline) > 0.5 ||
          next.box.left - run.right > next.size || run.left - next.box.right > next.size)
        break;
      run = Union(run, next.box);
    }
    return texts.first(count);
  }

  FloatRect BoxOf(std::span<const int> texts) const {
    FloatRect box;
    for (const int index : texts) box = Union(box, page_.texts[index].box);
    return box;
  }

  /// Whether the texts begin with a raised or lowered sign of the line, or the line is such a sign of theirs. Signs are
  /// short, mostly smaller than their line, and touch it. Text beside a much larger letter or brace is none of its
  /// signs, nor is a word above or below others.
  bool IsSign(const LayoutLine& line, std::span<const int> texts) const {
    const TextPiece& next = page_.texts[texts.front()];
    const double em = std::max(line.look.size, next.size);
    const double size = std::min(line.look.size, next.size);
    // Two letters may be raised in nearly the size of the text, as in "1er".
    const double longest = (size < 0.45 * em ? 1 : size < 0.85 * em ? 4 : 1.5) * em;
    const bool isNextSign = next.size <= line.look.size;
    const std::span<const int> run = RunOf(texts, isNextSign ? longest : std::numeric_limits<double>::max());
    const std::span<const int> sign = isNextSign ? run : line.pieces;
    const FloatRect box = BoxOf(sign);
    return box.right - box.left < longest &&
           !(BeginsWithWord(sign) && (isNextSign ? StandsOverLetters(box, line.pieces, line.baseline)
                                                 : StandsOverLetters(box, run, next.baseline)));
  }

  /// Whether the texts begin with two letters or digits of one word, which may be painted one by one.
  bool BeginsWithWord(std::span<const int> texts) const {
    const TextPiece& first = page_.texts[texts.front()];
    std::u16string text = first.text;
    if (texts.size() > 1) {
      const TextPiece& next = page_.texts[texts[1]];
      if (next.baseline == first.baseline && next.box.left - first.box.right < next.wordGap * next.size)
        text += next.text;
    }
    const auto isLetter = [](char16_t unit) { return IsLetter(unit) || IsDigit(unit); };
    return text.size() > 1 && isLetter(text[0]) && isLetter(text[1]);
  }

  /// Whether the place lies above or below letters on that baseline.
  bool StandsOverLetters(const FloatRect& place, std::span<const int> texts, double baseline) const {
    constexpr double kOneBaseline = 0.1;  // of the size
    return std::ranges::any_of(texts, [&](int index) {
      const TextPiece& piece = page_.texts[index];
      return std::abs(piece.baseline - baseline) < kOneBaseline * piece.size && HasLetterOrDigit(piece.text) &&
             ShareColumn(piece.box, place);
    });
  }

  /// Whether the texts begin with a note in the margin, which is painted behind the line beside it. It is narrower.
  /// Unless it stands on the left, where no line goes on, it has another line flush below.
  bool IsNoteBeside(const LayoutLine& line, std::span<const int> texts) const {
    constexpr double kOneLine = 0.3;       // of the size
    constexpr double kFarthest = 2;        // of the size
    constexpr double kNarrowestText = 15;  // of the size
    const TextPiece& first = page_.texts[texts.front()];
    const double width = line.box.right - line.box.left;
    // Program text has remarks beside it.
    if (width < kNarrowestText * line.look.size || page_.texts[line.pieces.front()].isFixed) return false;
    // Lines that are read from the right end on the left, flush with each other.
    if (first.box.right < line.box.left && IsRightToLeft(first.text)) return false;
    double end = first.box.right;
    for (const int index : texts.subspan(1)) {
      const TextPiece& next = page_.texts[index];
      const double step = (first.baseline - next.baseline) / first.size;
      if (step > kOneLine) {
        const bool isLeft = end < line.box.left && end < next.box.left && !isRightToLeft_;
        return step < kFarthest && end - first.box.left < width &&
               (isLeft || std::abs(next.box.left - first.box.left) < kFlush);
      }
      if (step < -kOneLine || next.box.left - end > first.size || next.box.left < first.box.left) return false;
      end = next.box.right;
    }
    return false;
  }

  static bool IsRightBehind(const LayoutLine& line, const TextPiece& next) {
    const double gap = next.box.left - line.box.right;
    return std::abs(next.baseline - line.baseline) < kFlush && next.size == line.look.size && gap > -kFlush &&
           gap < line.look.size;
  }

  /// Whether the texts begin with a note in the margin that was painted behind the first words of the line beside it.
  bool IsAmidLine(const LayoutLine& line, std::span<const int> texts) const {
    constexpr size_t kLongest = 20;
    const TextPiece& note = page_.texts[texts.front()];
    return !isRightToLeft_ && line.box.left - note.box.right > line.look.size &&
           std::abs(note.baseline - line.baseline) < line.look.size / 2 && LabelAlone(line).kind == LineLabel::kNone &&
           std::ranges::any_of(texts.first(std::min(texts.size(), kLongest)),
                               [&](int text) { return IsRightBehind(line, page_.texts[text]); });
  }

  static bool BeginsBehind(const FloatRect& field, const TextPiece& text) {
    return AreBeside(field, text.box) && field.right < text.box.left + kFlush &&
           field.right > text.box.left - kWidestBlank * text.size;
  }

  /// Whether other lines have text behind a field at the same place, too, as the labels of a column do.
  bool IsInColumn(const TextPiece& text) const {
    return std::ranges::any_of(page_.texts, [&](const TextPiece& other) {
      return std::abs(other.box.left - text.box.left) < kFlush && !AreBeside(other.box, text.box) &&
             std::ranges::any_of(fields_, [&](const FloatRect& field) { return BeginsBehind(field, other); });
    });
  }

  /// Whether a field fills the gap before the text, whose sentence goes on there.
  bool GoesOnBehindField(const LayoutLine& line, const TextPiece& next) const {
    if (std::abs(next.baseline - line.baseline) > kFlush || !(IsSmall(next.text.front()) || next.text.front() == u','))
      return false;
    const auto fillsGap = [&](const FloatRect& field) {
      return BeginsBehind(field, next) && field.left > line.box.right - kFlush &&
             field.left < line.box.right + kWidestBlank * next.size;
    };
    return std::ranges::any_of(fields_, fillsGap) && !IsInColumn(next);
  }

  /// Whether the texts begin with a letter that no other one follows closely.
  bool BeginWithLoneLetter(std::span<const int> texts) const {
    constexpr double kWidestSpace = 0.4;  // of the size
    const TextPiece& letter = page_.texts[texts.front()];
    if (letter.text.size() > 1 || texts.size() == 1) return letter.text.size() == 1;
    const TextPiece& next = page_.texts[texts[1]];
    return !AreBeside(letter.box, next.box) || std::abs(next.box.left - letter.box.right) > kWidestSpace * letter.size;
  }

  /// Whether the line of a form ends in front of the texts: the side of a cell stands between them. A field there has
  /// sides, too, and letters may have a cell each. The frame of a word is lower than a cell.
  bool EndsAtWall(const LayoutLine& line, std::span<const int> texts) const {
    constexpr double kLowestCell = 2;  // of the size
    const TextPiece& next = page_.texts[texts.front()];
    const auto isBetween = [&](double left, double right) {
      return left > line.box.right - kFlush && right < next.box.left + kFlush;
    };
    const auto isWall = [&](const Rule& rule) {
      return !rule.isHorizontal && isBetween(rule.position, rule.position) && rule.from < next.baseline &&
             rule.to > next.box.top && rule.to - rule.from > kLowestCell * next.size;
    };
    const auto fillsGap = [&](const FloatRect& field) {
      return AreBeside(field, next.box) && isBetween(field.left, field.right);
    };
    return !fields_.empty() && std::ranges::any_of(page_.rules, isWall) && !BeginWithLoneLetter(texts) &&
           (IsCapital(next.text.front()) || IsDigit(next.text.front()) || std::ranges::none_of(fields_, fillsGap));
  }

  bool GoesOn(const LayoutLine& line, std::span<const int> texts) const {
    constexpr double kWidest = 12;  // justified text in narrow columns has wide blanks
    const TextPiece& next = page_.texts[texts.front()];
    if (page_.texts[line.pieces.back()].GoesOnBehindBlank(next)) return true;
    const double em = std::max(line.look.size, next.size);
    const double gap = std::max(next.box.left - line.box.right, line.box.left - next.box.right);
    const double shift = std::abs(next.baseline - line.baseline);
    if (gap > kWidest * em && !GoesOnBehindField(line, next)) return false;
    if (shift > 0.45 * std::min(line.look.size, next.size) || std::min(line.look.size, next.size) < 0.45 * em)
      if (shift > (gap < 0.5 * em ? 0.65 : 0.45) * em || !IsSign(line, texts)) return false;
    const double space = next.box.left < line.box.left ? 0.5 : 1;
    if (gap > space * em && (isNote_ || IsNoteBeside(line, texts) || IsAmidLine(line, texts))) return false;
    if (EndsAtWall(line, texts)) return false;
    return gap < em || !gutters_->Divide(std::min(line.box.right, next.box.right),
                                         std::max(line.box.left, next.box.left), next.baseline);
  }

  /// Whether the words fit into the line, right beside one of its own.
  bool IsGapFor(const LayoutLine& words, const LayoutLine& line) const {
    constexpr double kWidestSpace = 0.5;  // of the size
    constexpr double kOverlap = 0.1;      // of the size
    constexpr double kOneBaseline = 0.1;  // of the size
    const double em = std::min(words.look.size, line.look.size);
    if (std::abs(words.baseline - line.baseline) > kOneBaseline * em ||
        std::max(words.look.size, line.look.size) > 1.05 * em || words.box.left - line.box.right > kWidestSpace * em ||
        line.box.left - words.box.right > kWidestSpace * em)
      return false;
    bool isBeside = false;
    for (const int index : line.pieces) {
      const FloatRect& box = page_.texts[index].box;
      const double gap = std::max(words.box.left - box.right, box.left - words.box.right);
      if (gap < -kOverlap * em) return false;
      isBeside |= gap < kWidestSpace * em && !gutters_->Divide(std::min(words.box.right, box.right),
                                                               std::max(words.box.left, box.left), line.baseline);
    }
    return isBeside;
  }

  /// Whether the line begins flush with one above or below it. Columns may stand as close as words.
  static bool BeginsColumn(const LayoutLine& line, std::span<LayoutLine* const> byHeight) {
    constexpr double kNearest = 0.5;   // of the size
    constexpr double kFarthest = 2.5;  // of the size
    const double em = line.look.size;
    const auto first = std::ranges::lower_bound(byHeight, line.baseline - kFarthest * em, {}, &LayoutLine::baseline);
    const auto end = std::ranges::upper_bound(byHeight, line.baseline + kFarthest * em, {}, &LayoutLine::baseline);
    return std::any_of(first, end, [&](const LayoutLine* other) {
      return !other->pieces.empty() && std::abs(other->box.left - line.box.left) < kFlush &&
             std::abs(other->baseline - line.baseline) > kNearest * em;
    });
  }

  static void Join(LayoutLine* late, LayoutLine* line) {
    line->pieces.insert(line->pieces.end(), late->pieces.begin(), late->pieces.end());
    line->box = Union(line->box, late->box);
    late->pieces.clear();
  }

  /// Joins words that were painted long after their line to it, as those in another font may be, or corrected ones.
  void JoinLateWords() {
    std::vector<LayoutLine*> byHeight;
    for (LayoutLine& line : lines_) byHeight.push_back(&line);
    std::ranges::stable_sort(byHeight, {}, &LayoutLine::baseline);
    for (LayoutLine& line : lines_) {
      const double reach = line.look.size;
      const std::ranges::subrange near(
          std::ranges::lower_bound(byHeight, line.baseline - reach, {}, &LayoutLine::baseline),
          std::ranges::upper_bound(byHeight, line.baseline + reach, {}, &LayoutLine::baseline));
      const auto fits = [&](const LayoutLine* late) {
        return late > &line && !late->pieces.empty() && (IsGapFor(*late, line) || IsGapFor(line, *late)) &&
               !BeginsColumn(late->box.left > line.box.left ? *late : line, byHeight);
      };
      // With each word that is joined the line may reach others.
      for (auto late = near.begin(); !line.pieces.empty() && (late = std::ranges::find_if(near, fits)) != near.end();) {
        Join(*late, &line);
      }
    }
    std::erase_if(lines_, [](const LayoutLine& line) { return line.pieces.empty(); });
  }

  LineLabel LabelAlone(const LayoutLine& line) const {
    constexpr size_t kMostPieces = 8;
    if (line.pieces.size() > kMostPieces) return {};
    std::vector<int> pieces = line.pieces;
    OrderLine(page_, isRightToLeft_, &pieces);
    std::u16string text;
    for (int index : pieces) text += page_.texts[index].text;
    return LabelOf(text);
  }

  /// Returns the nearest line that a label may belong to; null when there is none.
  LayoutLine* LineBehind(const LayoutLine& label, const LineLabel& kind, bool isCounted,
                         std::span<LayoutLine* const> lines) const {
    constexpr double kFarthest = 4;
    // The numbers of chapters may be large, but not high.
    constexpr double kLargest = 2;  // of the line
    constexpr int kHighest = 100;
    constexpr std::ptrdiff_t kNear = 3;  // in the order of painting: other bare numbers count lines or pages
    const bool isBareNumber = kind.IsBareNumber();
    LayoutLine* nearest = nullptr;
    double least = 0;
    for (LayoutLine* line : lines) {
      const double gap = GapBehind(label, *line);
      const double em = std::max(line->look.size, label.look.size);
      if (line == &label || line->pieces.empty() || gap < -kHair || gap > kFarthest * em ||
          (isBareNumber && kind.value >= kHighest && label.look.size > kLargest * line->look.size) ||
          std::abs(line->baseline - label.baseline) > 0.45 * em ||
          (isBareNumber && !isCounted && std::abs(line - &label) > kNear) || (nearest && gap > least))
        continue;
      nearest = line;
      least = gap;
    }
    return nearest;
  }

  double GapBehind(const LayoutLine& label, const LayoutLine& line) const {
    return isRightToLeft_ ? label.box.left - line.box.right : line.box.left - label.box.right;
  }

  /// Whether the label ends a line, as the points of a question do, and happens to stand in front of the next column.
  bool EndsLine(const LayoutLine& label, double gapBehind, std::span<LayoutLine* const> lines) const {
    return std::ranges::any_of(lines, [&](const LayoutLine* line) {
      const double gap = line == &label || line->pieces.empty() ? -1 : GapBehind(*line, label);
      return gap >= 0 && gap < gapBehind && std::abs(line->baseline - label.baseline) < kFlush;
    });
  }

  /// Whether the label is the number of a formula: it stands behind this, and flush with the ends of the lines in its
  /// column.
  bool EndsColumn(const LayoutLine& label, std::span<LayoutLine* const> lines, const std::vector<float>& ends) const {
    constexpr std::ptrdiff_t kFewest = 2;
    const auto isBefore = [&](const LayoutLine* line) {
      return line != &label && !line->pieces.empty() && GapBehind(*line, label) >= 0;
    };
    const float end = EndOf(label.box);
    return std::ranges::any_of(lines, isBefore) &&
           std::ranges::upper_bound(ends, end + kFlush) - std::ranges::lower_bound(ends, end - kFlush) >= kFewest;
  }

  float EndOf(const FloatRect& box) const { return isRightToLeft_ ? -box.left : box.right; }

  /// Joins the marks of list items to their lines. Writers paint them before or after all else, and some way off the
  /// text.
  void JoinLabels() {
    std::vector<LayoutLine*> byHeight;
    for (LayoutLine& line : lines_) byHeight.push_back(&line);
    std::ranges::stable_sort(byHeight, {}, &LayoutLine::baseline);
    std::vector<LineLabel> labels;
    for (const LayoutLine& line : lines_) labels.push_back(LabelAlone(line));
    const std::vector<bool> isCounted = FindMarginNumbers(lines_, labels);
    std::vector<float> ends;
    for (size_t i = 0; i < lines_.size(); ++i)
      if (labels[i].kind == LineLabel::kNone) ends.push_back(EndOf(lines_[i].box));
    std::ranges::sort(ends);
    for (size_t i = 0; i < lines_.size(); ++i) {
      LayoutLine& label = lines_[i];
      const LineLabel& kind = labels[i];
      if (kind.kind == LineLabel::kNone) continue;
      const double reach = label.look.size;
      const auto first = std::ranges::lower_bound(byHeight, label.baseline - reach, {}, &LayoutLine::baseline);
      const auto end = std::ranges::upper_bound(byHeight, label.baseline + reach, {}, &LayoutLine::baseline);
      LayoutLine* line = LineBehind(label, kind, isCounted[i], {first, end});
      if (!line || EndsLine(label, GapBehind(label, *line), {first, end}) ||
          (kind.IsInBrackets() && EndsColumn(label, {first, end}, ends)))
        continue;
      // The leaf of a calendar is a column of its own, and so is a number with the words that say what it counts.
      constexpr int kLastDay = 31;
      const LayoutLine* month =
          kind.IsBareNumber() || kind.kind == LineLabel::kSection ? MonthOf(page_, label, &lines_) : nullptr;
      if (month && GapBehind(*month, *line) > 0) {
        if (kind.IsBareNumber() && kind.value <= kLastDay) days_.push_back(label.pieces);
        continue;
      }
      line->pieces.insert(line->pieces.begin(), label.pieces.begin(), label.pieces.end());
      // A number in the margin, or between two columns, makes none of them wider.
      if (!isCounted[i]) line->box = Union(line->box, label.box);
      label.pieces.clear();
    }
    std::erase_if(lines_, [](const LayoutLine& line) { return line.pieces.empty(); });
  }

  static constexpr double kFlush = 0.5;      // in points
  static constexpr double kWidestBlank = 2;  // of the size, beside a field

  const PagePieces& page_;
  const bool isRightToLeft_;
  const std::vector<FloatRect> fields_;
  std::vector<LayoutLine> lines_;
  /// Whether the last line belongs to a note in the margin.
  bool isNote_ = false;
  /// A line, and where it goes on behind the note that was painted amid it.
  struct PartedLine {
    size_t line;
    size_t rest;
  };
  std::vector<PartedLine> parted_;
  /// The pieces of numbers that are days of a calendar, and no labels.
  std::vector<std::vector<int>> days_;
  const Gutters* gutters_ = nullptr;
};

}  // namespace

std::vector<LayoutLine> MakeLines(const PagePieces& page, const std::vector<int>& texts, bool isRightToLeft,
                                  std::span<const FloatRect> tables, std::span<const FloatRect> pictures) {
  if (texts.empty()) return {};
  return LineMaker(page, isRightToLeft).Make(texts, tables, pictures);
}

}  // namespace host
