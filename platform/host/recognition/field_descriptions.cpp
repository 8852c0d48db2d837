/*
 * Finds words that tell what belongs into a form field. `DescribeFields` first goes through the
 * labels found for fields, and tries the table cell around a field only where no label gave words.
 * `Describer` starts from one text, grows it to a line or several, and adds the head of the column
 * where fields stand in a row. At each step an empty string means that nothing fitting was found,
 * so that the next source can be tried.
 */
#include "platform/host/recognition/field_descriptions.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/field_labels.h"
#include "platform/host/recognition/form_layout.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// In font sizes.
constexpr double kWidestGap = 3;
constexpr double kColumnGap = 1;
constexpr double kFarthestAbove = 2;
constexpr double kLineSpacing = 2.5;

using Texts = std::vector<int>;

std::u16string Joined(const std::u16string& row, const std::u16string& column) {
  return row.empty() || column.empty() ? row + column : row + u", " + column;
}

class Describer {
 public:
  Describer(const PageText& page, const FieldsOfLabels& labels)
      : page_(page), texts_(page.pieces.texts), form_(page), labels_(labels) {}

  /// Of a field that has a label.
  std::u16string Describe(const FieldPlace& place, const FloatRect& field) const {
    const Texts& texts = form_.TextsWith(place.text);
    // `box` is compared with boxes from `form_`. `IsForAnother` gets `field` instead, for it looks
    // at the boxes of the pieces themselves.
    const FloatRect box = form_.AsRead(field);
    if (!place.isBehind) return WordsOf(WithLinesBelow(LineOf(place.text, texts, false), texts));
    // A text whose middle is below the top of the field stands beside it, otherwise above it.
    // Beside it, "Phone" with two fields behind gives "Phone, home" and "Phone, work" if those
    // heads stand over them; with one field it is just "Phone".
    if (texts_[place.text].Middle() < box.top) {
      const Texts label = LineOf(place.text, texts, true);
      return IsInRow(place.text, box) ? Joined(WordsOf(label), HeadOf(box, label)) : WordsOf(label);
    }
    const Texts label = OverField(LineOf(place.text, texts, true), box);
    if (label.empty() || IsForAnother(label, field)) return {};
    // A text above may be the head of a column. If a text stands in front of the row, too, both
    // are used; without such a pair the label above is read with the lines on which it began.
    if (const int* first = FirstInRow(box, texts)) {
      const Texts row = LineOf(*first, texts, false);
      if (const std::u16string head = HeadOf(box, row); !head.empty()) return Joined(WordsOf(row), head);
    }
    return WordsOf(WithLinesAbove(label, texts));
  }

  /// Of a field that has a cell for itself.
  std::u16string DescribeByCells(const FloatRect& field) const {
    const FoundTable* table = form_.TableAround(field);
    const FoundCell* cell = table ? FormLayout::CellAround(*table, field) : nullptr;
    if (!cell || !cell->texts.empty()) return {};
    const auto left = [&](const FoundCell& one) { return form_.AsRead(one.box).left; };
    const FoundCell* row = nullptr;
    const FoundCell* column = nullptr;
    int filled = 0;
    for (const FoundCell& other : table->cells) {
      const bool isInRow = other.row <= cell->row && cell->row < other.row + other.rowSpan;
      const bool isInColumn = other.column <= cell->column && cell->column < other.column + other.columnSpan;
      // The field's own cell counts as well. "Name" and one field make 2, and the words of the row
      // are enough; "Rent" with two fields makes 3 and takes the head of the column, as in "Rent,
      // May".
      filled += isInRow && (!other.texts.empty() || HoldsField(other));
      if (other.texts.empty()) continue;
      // The words of the row come from its leftmost text. For the column each match replaces the
      // one before, so the nearest text above wins if the cells go from top to bottom.
      if (isInRow && left(other) < left(*cell) && (!row || left(other) < left(*row))) row = &other;
      if (isInColumn && other.row < cell->row) column = &other;
    }
    const std::u16string words = row ? WordsOf(AsRead(row->texts)) : std::u16string();
    constexpr int kLabelAndField = 2;
    if (filled <= kLabelAndField && !words.empty()) return words;
    if (column) return Joined(words, WordsOf(AsRead(column->texts)));
    return row ? Joined(words, HeadOf(form_.AsRead(field), row->texts)) : words;
  }

 private:
  Texts AsRead(const Texts& texts) const { return page_.isRightToLeft ? OrderFromRight(page_.pieces, texts) : texts; }

  bool HoldsField(const FoundCell& cell) const {
    return std::ranges::any_of(form_.Fields(),
                               [&](const FloatRect& field) { return HoldsCenter(form_.AsRead(cell.box), field); });
  }

  /// The words up to the text or from it on, as far as no field and no wide gap parts them.
  Texts LineOf(int text, const Texts& texts, bool isLast) const {
    // `text` must be one of `texts`. The result holds at least that text, so callers can use
    // `front` and `back` at once.
    auto first = std::ranges::find(texts, text);
    auto last = first;
    const auto areOne = [&](int one, int next) {
      return form_.AreInOneLine(one, next, kWidestGap) && !form_.HasFieldBetween(one, form_.BoxOf(next));
    };
    if (isLast)
      while (first != texts.begin() && areOne(first[-1], first[0])) --first;
    else
      while (last + 1 != texts.end() && areOne(last[0], last[1])) ++last;
    return {first, last + 1};
  }

  bool IsBesideField(int text) const {
    return std::ranges::any_of(form_.Fields(), [&](const FloatRect& field) { return form_.IsBeside(field, text); });
  }

  /// The sentence of the line above goes on in the line below, for it had no room there.
  bool GoesOn(int first, int last, int next, const Texts& texts) const {
    constexpr double kHair = 0.7;  // of the size
    constexpr std::u16string_view kEnds = u".:!?";
    const TextPiece& piece = texts_[last];
    const FloatRect below = form_.BoxOf(next);
    // With a size of 10 the baselines must be 5 to 25 apart, and the lower line may begin up to 7
    // to the right of the upper one. An end mark closes the sentence.
    const double distance = piece.baseline - texts_[next].baseline;
    if (piece.size != texts_[next].size || distance < piece.size / 2 || distance > kLineSpacing * piece.size ||
        below.left > form_.BoxOf(first).left + kHair * piece.size || kEnds.find(piece.text.back()) != kEnds.npos)
      return false;
    // `end` is the farthest right edge of the texts. With a size of 10 and `end` at 240, a line
    // that stops at 180 goes on if the next text is 60 wide, as 250 is past the edge. A text 30
    // wide would have fitted, reaching only 220, so the break does not come from lack of room.
    float end = 0;
    for (const int text : texts) end = std::max(end, form_.BoxOf(text).right);
    return form_.BoxOf(last).right + (below.right - below.left) + piece.size > end;
  }

  Texts WithLinesBelow(Texts label, const Texts& texts) const {
    // `first` is where the last line of the label begins, since `GoesOn` compares left edges. A
    // text that stands beside a field or is a label itself ends the search.
    for (int first = label.front();;) {
      const auto next = std::ranges::find(texts, label.back()) + 1;
      if (next == texts.end() || IsBesideField(*next) || labels_.contains({*next, false}) ||
          !GoesOn(first, label.back(), *next, texts))
        return label;
      first = *next;
      std::ranges::copy(LineOf(*next, texts, false), std::back_inserter(label));
    }
  }

  Texts WithLinesAbove(Texts label, const Texts& texts) const {
    for (;;) {
      const auto first = std::ranges::find(texts, label.front());
      if (first == texts.begin() || IsBesideField(first[-1])) return label;
      const Texts above = LineOf(first[-1], texts, true);
      // If `OverField` cut words from the start of the label, the text in front is in the same
      // line. Its distance is then below half a size, and `GoesOn` ends the search.
      if (!GoesOn(above.front(), above.back(), *first, texts)) return label;
      label.insert(label.begin(), above.begin(), above.end());
    }
  }

  /// Other fields follow the text, too, before the next text of the line.
  bool IsInRow(int text, const FloatRect& box) const {
    const auto isInRow = [&](const FloatRect& field) {
      return form_.IsBeside(field, text) && field.left > form_.BoxOf(text).left && field.left != box.left &&
             !HasTextBetween(field, box);
    };
    return std::ranges::any_of(form_.Fields(), isInRow);
  }
  bool HasTextBetween(const FloatRect& a, const FloatRect& b) const {
    const float left = std::min(a.right, b.right);
    const float right = std::max(a.left, b.left);
    for (int i = 0; i < std::ssize(texts_); ++i) {
      const FloatRect box = form_.BoxOf(i);
      if (form_.IsBeside(a, i) && box.left > left - 1 && box.right < right + 1) return true;
    }
    return false;
  }

  /// The text in front of a row of fields to which this one belongs; null when there is none.
  const int* FirstInRow(const FloatRect& box, const Texts& texts) const {
    const auto isFirst = [&](int text) {
      return form_.IsBeside(box, text) && form_.BoxOf(text).left < box.left && IsInRow(text, box);
    };
    const auto first = std::ranges::find_if(texts, isFirst);
    return first == texts.end() ? nullptr : &*first;
  }

  static bool AreStacked(const FloatRect& a, const FloatRect& b) { return a.left < b.right && b.left < a.right; }

  /// The texts that stand right above it.
  Texts TextsOver(const FloatRect& field) const {
    Texts over;
    for (int i = 0; i < std::ssize(texts_); ++i) {
      const double distance = texts_[i].baseline - field.top;
      if (texts_[i].IsRunning() && AreStacked(form_.BoxOf(i), field) && distance > -texts_[i].size / 2 &&
          distance < kFarthestAbove * texts_[i].size)
        over.push_back(i);
    }
    return over;
  }

  /// The next field of the column; null for the uppermost.
  const FloatRect* FieldOver(const FloatRect& field) const {
    // For a field 12 high with its top at 500, the lower edge of the next one must be below 524. A
    // wider gap ends the column.
    const auto next = std::ranges::find_if(form_.Fields(), [&](const FloatRect& other) {
      return AreStacked(other, field) && other.top > field.top &&
             other.bottom - field.top < 2 * (field.top - field.bottom);
    });
    return next == form_.Fields().end() ? nullptr : &*next;
  }

  /// The words of a line that stand over this field, where others stand beside it.
  Texts OverField(Texts line, const FloatRect& box) const {
    // With fields at 100, 200 and 300 and a size of 10, the one at 200 keeps the texts that begin
    // from 195 to just below 299. Without fields beside it both limits stay open and the whole
    // line is kept.
    float left = std::numeric_limits<float>::lowest();
    float right = std::numeric_limits<float>::max();
    for (const FloatRect& other : form_.Fields()) {
      if (other.bottom >= box.top || other.top <= box.bottom) continue;
      if (other.left > box.left) right = std::min(right, other.left);
      if (other.left < box.left) left = box.left - static_cast<float>(texts_[line.front()].size) / 2;
    }
    std::erase_if(line, [&](int text) { return form_.BoxOf(text).left < left || form_.BoxOf(text).left >= right - 1; });
    return line;
  }

  /// The text over the column of fields, unless it reaches over others or is larger than that of the row.
  std::u16string HeadOf(const FloatRect& box, const Texts& row) const {
    const FloatRect* field = &box;
    // Climbs from field to field until a text stands above one. Each step leads to a field with a
    // higher top, so the loop ends.
    Texts head = TextsOver(box);
    while (head.empty() && (field = FieldOver(*field))) head = TextsOver(*field);
    constexpr double kClearlyLarger = 1.2;
    if (head.empty() || texts_[head.front()].size > kClearlyLarger * texts_[row.front()].size) return {};
    const auto areOne = [&](int one, int next) { return form_.AreInOneLine(one, next, kColumnGap); };
    // `TextsOver` gives only what is over the field. The rest of the line is added here, so that
    // the checks below see the full width of the head.
    for (int i = head.front(); i > 0 && areOne(i - 1, i); --i) head.insert(head.begin(), i - 1);
    for (int i = head.back() + 1; i < std::ssize(texts_) && areOne(i - 1, i); ++i) head.push_back(i);
    FloatRect all;
    for (const int text : head) all = Union(all, form_.BoxOf(text));
    const auto size = static_cast<float>(texts_[head.front()].size);
    // The sum of two edges is twice the centre, so the centres may be less than one size apart. A
    // head that begins more than one size left of the field is taken only if it is centred.
    const bool isCentered = std::abs(all.left + all.right - box.left - box.right) < 2 * size;
    if (all.left < box.left - size && !isCentered) return {};
    // What stands in front of a field is the label of that.
    const auto labels = [&](const FloatRect& other) {
      const float gap = other.left - all.right;
      return form_.IsBeside(other, head.back()) && gap > -size && gap < kWidestGap * size;
    };
    if (std::ranges::any_of(form_.Fields(), labels)) return {};
    // Measured at the row of `box`, even if the head was found higher up in the column. A head
    // over several fields of the row describes none of them alone.
    const auto reachesOver = [&](const FloatRect& other) {
      return other.bottom < box.top && other.top > box.bottom && other.left != box.left &&
             std::ranges::any_of(head, [&](int text) { return AreStacked(form_.BoxOf(text), other); });
    };
    return std::ranges::any_of(form_.Fields(), reachesOver) ? std::u16string() : WordsOf(head);
  }

  /// The label above the field is that of a check box, or another text is as close below the field: nobody knows which
  /// of them is meant.
  bool IsForAnother(const Texts& label, const FloatRect& field) const {
    constexpr double kClose = 1.2;  // in font sizes
    if (std::ranges::any_of(label, [&](int text) { return labels_.contains({text, false}); })) return true;
    // With a size of 10 and a label 8 above, a text less than 12 below makes the label doubtful;
    // with the label 15 above, the limit is 15.
    const double above = texts_[label.back()].Middle() - field.top;
    return std::ranges::any_of(texts_, [&](const TextPiece& piece) {
      const double below = field.bottom - piece.Middle();
      return below > 0 && below < std::max(above, kClose * piece.size) && piece.box.right > field.left &&
             piece.box.left < field.right;
    });
  }

  /// Without the colon or the dots at the end.
  std::u16string WordsOf(const Texts& texts) const {
    std::u16string words;
    const TextPiece* before = nullptr;
    for (const int text : texts) {
      const TextPiece& piece = texts_[text];
      if (IsLeader(piece.text)) continue;
      const bool isOneWord = before && !before->hasBlankBehind && !piece.hasBlankBefore &&
                             Distance(before->box, piece.box) < before->wordGap * before->size;
      if (before && !isOneWord) words += u' ';
      words += piece.text;
      before = &piece;
    }
    while (!words.empty() && (words.back() == u':' || words.back() == u' ' || IsLeader(words.substr(words.size() - 1))))
      words.pop_back();
    // Signs alone are no description; the empty string lets the field be tried by its cells.
    return HasLetterOrDigit(words) ? words : std::u16string();
  }

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  const FormLayout form_;
  const FieldsOfLabels& labels_;
};

}  // namespace

std::map<const QPD_Dictionary*, std::u16string> DescribeFields(const PageText& page) {
  const FieldsOfLabels labels = FindFieldLabels(page);
  const Describer describer(page, labels);
  std::map<const QPD_Dictionary*, std::u16string> found;
  // `emplace` keeps what is there, so the first label with words wins when a field has several.
  const auto add = [&](const AnnotationPiece& field, std::u16string words) {
    if (!words.empty()) found.emplace(field.dictionary, std::move(words));
  };
  const std::vector<AnnotationPiece>& annotations = page.pieces.annotations;
  for (const auto& [place, index] : labels) add(annotations[index], describer.Describe(place, annotations[index].box));
  // This also reaches fields whose label was turned down as unclear, for they were not added.
  for (const AnnotationPiece& annotation : annotations)
    if (annotation.kind == AnnotationPiece::kField && !found.contains(annotation.dictionary))
      add(annotation, describer.DescribeByCells(annotation.box));
  return found;
}

}  // namespace host
