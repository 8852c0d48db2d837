#include "platform/host/recognition/words/line_numbers.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <span>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// A row of the page with a number at its outer end.
struct NumberedRow {
  int number = 0;  // the text
  int value = 0;
  int row = 0;  // from the top
  /// Of the size: how far the words beside the number go on without a gap.
  double width = 0;
  /// Between two columns.
  bool isInside = false;
  /// A sentence may have begun in the row above, or go on below.
  bool beginsInside = false;
  bool endsInside = false;
};

std::optional<int> ValueOf(const TextPiece& piece) {
  constexpr size_t kLongest = 4;
  if (piece.text.empty() || piece.text.size() > kLongest || !std::ranges::all_of(piece.text, IsDigit)) return {};
  int value = 0;
  for (const char16_t unit : piece.text) value = 10 * value + (unit - u'0');
  return value;
}

class LineCounter {
 public:
  explicit LineCounter(std::vector<TextPiece>* texts) : texts_(*texts) {}

  void Mark() {
    const auto isNumber = [](const TextPiece& piece) { return piece.turn == 0 && ValueOf(piece); };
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

  /// True for a mark that stands on the word painted before it: it makes no row of its own.
  bool IsRaised(size_t text) const {
    constexpr double kSmaller = 0.85;
    constexpr double kTouch = 0.3;  // of the size
    if (text == 0) return false;
    const TextPiece& mark = texts_[text];
    const TextPiece& word = texts_[text - 1];
    return mark.size < kSmaller * word.size && mark.baseline > word.baseline && mark.baseline < word.box.top &&
           std::abs(mark.box.left - word.box.right) < kTouch * word.size;
  }

  /// False for a row that holds a raised sign or the like alone.
  bool AddRow(std::span<const int> row, int place) {
    constexpr size_t kFewestLetters = 4;
    size_t letters = 0;
    for (const int text : row) letters += texts_[text].text.size();
    const TextPiece& first = texts_[row.front()];
    const TextPiece& last = texts_[row.back()];
    const auto add = [&](const TextPiece& number, std::span<const int> words) {
      const std::optional<int> value = ValueOf(number);
      if (!value) return false;
      NumberedRow numbered{static_cast<int>(&number - texts_.data()), *value, place};
      if (!words.empty()) {
        const TextPiece& word = texts_[words.front()];
        const double gap = std::max(word.box.left - number.box.right, number.box.left - texts_[words.back()].box.right);
        if (gap < kGap * number.size) return false;
        const std::u16string& text = texts_[words.back()].text;
        const char16_t end = text.empty() ? 0 : text.back();  // not all fonts say what their signs mean
        numbered.beginsInside = BeginsSmall(word.text) && !word.isFixed;
        numbered.endsInside = IsLetter(end) || end == u',' || end == u'-';
        numbered.width = WidthOf(words) / word.size;
      }
      byRight_[std::lround(number.box.right)].push_back(numbered);
      byLeft_[std::lround(number.box.left)].push_back(numbered);
      return true;
    };
    for (const std::span<const int> words : {row, row.subspan(1)})
      if (!words.empty()) widest_ = std::max(widest_, WidthOf(words) / texts_[words.front()].size);
    const bool isNumbered = add(first, row.subspan(1)) || (row.size() > 1 && add(last, row.first(row.size() - 1)));
    if (!isNumbered) AddInside(row, place);
    return isNumbered || letters >= kFewestLetters;
  }

  /// Patents count the lines of two columns between them.
  void AddInside(std::span<const int> row, int place) {
    for (size_t i = 1; i + 1 < row.size(); ++i) {
      const TextPiece& number = texts_[row[i]];
      const std::optional<int> value = ValueOf(number);
      if (!value || number.box.left - texts_[row[i - 1]].box.right < kGap * number.size ||
          texts_[row[i + 1]].box.left - number.box.right < kGap * number.size)
        continue;
      const NumberedRow numbered{.number = row[i], .value = *value, .row = place, .isInside = true};
      byRight_[std::lround(number.box.right)].push_back(numbered);
      byLeft_[std::lround(number.box.left)].push_back(numbered);
    }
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

  /// True for numbers that rise as the rows do, beside lines that sentences run across. Those of lists and tables stand
  /// before words of their own; but nothing else counts by fives.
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
  /// Of the size: how far words go on without a gap.
  double widest_ = 0;
  /// By where the numbers end and begin.
  std::map<long, std::vector<NumberedRow>> byRight_;
  std::map<long, std::vector<NumberedRow>> byLeft_;
};

}  // namespace

void MarkLineNumbers(std::vector<TextPiece>* texts) { LineCounter(texts).Mark(); }

}  // namespace host
