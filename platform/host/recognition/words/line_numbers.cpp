#include "platform/host/recognition/words/line_numbers.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string_view>
#include <utility>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// A row of the page with a number at its outer end.
struct NumberedRow {
  int number = 0;  // the text
  int value = 0;
  int row = 0;  // from the top
  /// How far the words beside the number go on without a gap, in letter sizes.
  double width = 0;
  /// Whether the number stands between two columns.
  bool isInside = false;
  /// Whether the row begins in the middle of a sentence, and whether it ends in one.
  bool beginsInside = false;
  bool endsInside = false;
};

struct LineNumber {
  int value = 0;
  /// The letter behind the number, as in 3R: one of two texts side by side is counted so. 0 for none.
  char16_t letter = 0;
};

std::optional<LineNumber> NumberOf(const TextPiece& piece) {
  constexpr size_t kLongest = 4;
  std::u16string_view digits = piece.text;
  LineNumber number;
  if (digits.size() > 1 && IsLetter(digits.back())) {
    number.letter = digits.back();
    digits.remove_suffix(1);
  }
  if (digits.empty() || digits.size() > kLongest || !std::ranges::all_of(digits, IsDigit)) return {};
  for (const char16_t unit : digits) number.value = 10 * number.value + DigitOf(unit);
  return number;
}

class LineCounter {
 public:
  explicit LineCounter(std::vector<TextPiece>* texts) : texts_(*texts) {}

  void Mark() {
    const auto isNumber = [](const TextPiece& piece) { return piece.turn == 0 && NumberOf(piece); };
    if (std::ranges::count_if(texts_, isNumber) < std::ptrdiff_t{kFewest}) return;
    ReadRows();
    for (const auto* places : {&byRight_, &byLeft_})
      for (const auto& [place, rows] : *places)
        if (CountsLines(rows))
          for (const NumberedRow& row : rows) texts_[row.number].isUnread = true;
  }

 private:
  static constexpr size_t kFewest = 2;

  void ReadRows() {
    std::vector<int> order;
    for (size_t i = 0; i < texts_.size(); ++i)
      if (texts_[i].turn == 0 && !IsRaised(i)) order.push_back(static_cast<int>(i));
    std::ranges::stable_sort(order, std::greater(), [this](int text) { return texts_[text].baseline; });
    int count = 0;
    for (auto first = order.begin(), end = first; first != order.end(); first = end) {
      const TextPiece& top = texts_[*first];
      while (end != order.end() && top.baseline - texts_[*end].baseline < 0.3 * top.size) ++end;
      std::ranges::sort(first, end, {}, [this](int text) { return texts_[text].box.left; });
      count += AddRow({first, end}, count);
    }
  }

  /// Whether the text is a mark that is raised beside the word painted before it. It makes no row of its own.
  bool IsRaised(size_t text) const {
    constexpr double kSmaller = 0.85;
    constexpr double kTouch = 0.3;  // of the size
    if (text == 0) return false;
    const TextPiece& mark = texts_[text];
    const TextPiece& word = texts_[text - 1];
    return mark.size < kSmaller * word.size && mark.baseline > word.baseline && mark.baseline < word.box.top &&
           std::abs(mark.box.left - word.box.right) < kTouch * word.size;
  }

  /// Adds the row with the number at its end, if it has one. Returns false for a row that doesn't count, such as a
  /// raised sign alone.
  bool AddRow(std::span<const int> row, int place) {
    constexpr size_t kFewestLetters = 4;
    size_t letters = 0;
    for (const int text : row) letters += texts_[text].text.size();
    const TextPiece& first = texts_[row.front()];
    const TextPiece& last = texts_[row.back()];
    const auto add = [&](const TextPiece& number, std::span<const int> words) {
      const std::optional<LineNumber> counted = NumberOf(number);
      if (!counted) return false;
      NumberedRow numbered{static_cast<int>(&number - texts_.data()), counted->value, place};
      if (!words.empty()) {
        const TextPiece& word = texts_[words.front()];
        const double gap = std::max(word.box.left - number.box.right, number.box.left - texts_[words.back()].box.right);
        if (gap < kGap * number.size) return false;
        const std::u16string& text = texts_[words.back()].text;
        const char16_t end = text.empty() ? 0 : text.back();  // not all fonts say what their signs mean
        numbered.beginsInside = BeginsSmall(word.text) && !word.isFixed;
        numbered.endsInside = IsLetter(end) || KeepsSentenceOpen(end);
        numbered.width = WidthOf(words) / word.size;
      }
      Keep(numbered, counted->letter);
      return true;
    };
    for (const std::span<const int> words : {row, row.subspan(1)})
      if (!words.empty()) widest_ = std::max(widest_, WidthOf(words) / texts_[words.front()].size);
    bool isNumbered = add(first, row.subspan(1));
    const std::span<const int> rest = row.subspan(isNumbered ? 1 : 0);
    if (rest.size() > 1 && (!isNumbered || HasLetter(last.text))) isNumbered |= add(last, rest.first(rest.size() - 1));
    if (!isNumbered) AddInside(row, place);
    return isNumbered || letters >= kFewestLetters;
  }

  /// Adds a number that stands between two columns: patents count their lines there.
  void AddInside(std::span<const int> row, int place) {
    for (size_t i = 1; i + 1 < row.size(); ++i) {
      const TextPiece& number = texts_[row[i]];
      const std::optional<LineNumber> counted = NumberOf(number);
      if (!counted || number.box.left - texts_[row[i - 1]].box.right < kGap * number.size ||
          texts_[row[i + 1]].box.left - number.box.right < kGap * number.size)
        continue;
      Keep({.number = row[i], .value = counted->value, .row = place, .isInside = true}, counted->letter);
    }
  }

  void Keep(const NumberedRow& row, char16_t letter) {
    const FloatRect& box = texts_[row.number].box;
    byRight_[{std::lround(box.right), letter}].push_back(row);
    byLeft_[{std::lround(box.left), letter}].push_back(row);
  }

  double WidthOf(std::span<const int> words) const {
    constexpr double kWidestSpace = 1.1;  // of the size
    const FloatRect& first = texts_[words.front()].box;
    double end = first.right;
    for (const int text : words) {
      const TextPiece& piece = texts_[text];
      if (piece.box.left - end > kWidestSpace * piece.size) break;
      end = std::max<double>(end, piece.box.right);
    }
    return end - first.left;
  }

  /// Whether the numbers rise as the rows do, beside lines that sentences run across. Numbers of lists and tables stand
  /// before words of their own, but nothing else than lines is counted by fives.
  bool CountsLines(const std::vector<NumberedRow>& rows) const {
    constexpr int kByFives = 5;
    constexpr double kNarrowest = 15;  // of the size: so wide is a column of text
    constexpr double kFull = 0.8;      // of the widest
    const double widest = std::ranges::max(rows, {}, &NumberedRow::width).width;
    if (rows.size() < kFewest || widest_ < kNarrowest) return false;
    size_t rising = 0;
    size_t byFives = 0;
    size_t sentences = 0;
    for (size_t i = 1; i < rows.size(); ++i) {
      const NumberedRow& above = rows[i - 1];
      const int step = rows[i].value - above.value;
      if (step <= 0) return false;
      const bool isRising = step == rows[i].row - above.row;
      rising += isRising;
      byFives += isRising && step == kByFives && rows[i].value % kByFives == 0;
      sentences += isRising && step == 1 && rows[i].beginsInside && above.endsInside && above.width > kFull * widest;
    }
    const size_t pairs = rows.size() - 1;
    if (byFives == pairs) return true;
    if (widest < kNarrowest || std::ranges::any_of(rows, &NumberedRow::isInside)) return false;
    return 3 * rising >= 2 * pairs && sentences >= kFewest && 5 * sentences >= pairs;
  }

  static constexpr double kGap = 0.5;  // of the size

  std::vector<TextPiece>& texts_;
  /// The longest run of words without a gap on the page, in letter sizes.
  double widest_ = 0;
  /// Numbered rows by the right and by the left end of their number, and by its letter.
  std::map<std::pair<long, char16_t>, std::vector<NumberedRow>> byRight_;
  std::map<std::pair<long, char16_t>, std::vector<NumberedRow>> byLeft_;
};

}  // namespace

void MarkLineNumbers(std::vector<TextPiece>* texts) { LineCounter(texts).Mark(); }

}  // namespace host
