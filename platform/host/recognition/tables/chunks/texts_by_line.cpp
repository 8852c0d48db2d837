#include "platform/host/recognition/tables/chunks/texts_by_line.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <map>
#include <ranges>
#include <tuple>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// Both are in font sizes.
/// Raised and lowered signs are smaller than the first, and no further from their line than the second.
constexpr double kSignSize = 0.85;
constexpr double kSignRise = 0.55;

class LineFinder {
 public:
  /// The page must outlive this.
  explicit LineFinder(const PagePieces& page) : page_(page) {}

  std::vector<std::vector<int>> Find(const std::vector<int>& texts) {
    PartByBaseline(texts);
    for (Row& row : rows_) SetSize(&row);
    JoinSigns();
    std::vector<std::vector<int>> lines;
    for (Row& row : rows_)
      if (!row.texts.empty()) lines.push_back(std::move(row.texts));
    return lines;
  }

 private:
  /// Texts at one height: a line, or the signs of one.
  struct Row {
    double baseline;
    double size;
    std::vector<int> texts;
    /// The number of letters that have this size.
    size_t letters = 0;
  };

  void PartByBaseline(const std::vector<int>& texts) {
    constexpr double kOneBaseline = 0.3;
    std::vector<std::pair<double, int>> sorted;
    sorted.reserve(texts.size());
    for (const int text : texts) sorted.emplace_back(BaselineOf(text), text);
    std::ranges::stable_sort(sorted, std::greater(), [](const auto& text) { return text.first; });
    for (const auto& [baseline, text] : sorted) {
      const double size = page_.texts[text].size;
      if (rows_.empty() || rows_.back().baseline - baseline > kOneBaseline * std::min(rows_.back().size, size))
        rows_.push_back({baseline, size, {}});
      Row& row = rows_.back();
      row.size = std::max(row.size, size);
      row.texts.push_back(text);
    }
  }

  /// Returns the baseline of the text. A raised or lowered sign has that of its letter, for other columns may have
  /// lines at its own height. Writers paint a sign right behind its letter.
  double BaselineOf(int text) const {
    constexpr int kMostPieces = 8;
    constexpr int kMostSigns = 2;  // one above the other
    const TextPiece& sign = page_.texts[text];
    int first = text;
    while (first > 0 && text - first < kMostPieces && page_.texts[first - 1].baseline == sign.baseline &&
           page_.texts[first - 1].size == sign.size && Touch(page_.texts[first - 1], page_.texts[first]))
      --first;
    for (int before = first - 1; before >= std::max(0, first - kMostSigns); --before) {
      const TextPiece& letter = page_.texts[before];
      // The sign may stand over the end of the letter, as in the name of LaTeX.
      const double left = page_.texts[first].box.left;
      const bool isBehind = left > letter.box.left && left - letter.box.right < kLetterGap * letter.size;
      if (sign.size < kSignSize * letter.size && isBehind &&
          std::abs(sign.baseline - letter.baseline) < kSignRise * letter.size)
        return letter.baseline;
    }
    return sign.baseline;
  }

  /// The size of a line is that of most of its letters, not that of a sum sign or an initial.
  void SetSize(Row* row) const {
    std::map<double, size_t> letters;
    for (const int text : row->texts) letters[page_.texts[text].size] += page_.texts[text].text.size();
    std::tie(row->size, row->letters) =
        *std::ranges::max_element(letters, {}, [](const auto& one) { return one.second; });
  }

  void JoinSigns() {
    for (size_t i = 0; i < rows_.size(); ++i) {
      const size_t line = AreSignsOf(i, i + 1) ? i + 1 : AreSignsOf(i, i - 1) ? i - 1 : i;
      if (line == i) continue;
      std::ranges::copy(rows_[i].texts, std::back_inserter(rows_[line].texts));
      rows_[i].texts.clear();
    }
  }

  /// Whether the row is made of raised and lowered signs of its neighbour. Lines beside one large letter or brace are
  /// longer than it, and those of a cell may stand beside a heading in the next column.
  bool AreSignsOf(size_t row, size_t neighbour) const {
    if (neighbour >= rows_.size()) return false;
    const Row& signs = rows_[row];
    const Row& line = rows_[neighbour];
    return signs.size < kSignSize * line.size && !line.texts.empty() && signs.letters <= line.letters &&
           std::abs(signs.baseline - line.baseline) < kSignRise * line.size &&
           !GoOnBeyond(signs, line, 2 * neighbour - row) && AreClose(signs, line);
  }

  /// Whether the signs are a line of text that goes on beyond the other line. Such lines have the numbers of their row
  /// in the middle between them.
  bool GoOnBeyond(const Row& signs, const Row& line, size_t beyond) const {
    constexpr double kNextLine = 1.6;
    constexpr double kFlush = 0.5;  // in points
    if (beyond >= rows_.size() || !AreWords(signs)) return false;
    const auto leftOf = [this](int text) { return page_.texts[text].box.left; };
    const float left = std::ranges::min(signs.texts | std::views::transform(leftOf));
    return std::abs(rows_[beyond].baseline - signs.baseline) < kNextLine * line.size &&
           std::ranges::any_of(rows_[beyond].texts, [&](int text) { return std::abs(leftOf(text) - left) < kFlush; });
  }

  /// Whether the signs are words. Numerators, which stand over denominators as lines do, are none.
  bool AreWords(const Row& signs) const {
    constexpr size_t kMostSigns = 3;
    size_t letters = 0;
    for (const int text : signs.texts) letters += std::ranges::count_if(page_.texts[text].text, IsLetterOfWord);
    return letters > kMostSigns && 2 * letters > signs.letters;
  }

  /// Whether the two nearly touch, or hardly anything else was painted between them.
  bool AreClose(const Row& signs, const Row& line) const {
    const auto most = static_cast<int>(signs.texts.size() + line.texts.size());
    return std::ranges::any_of(signs.texts, [&](int sign) {
      return std::ranges::any_of(line.texts, [&](int text) {
        return std::abs(sign - text) <= most ||
               Gap(page_.texts[sign].box, page_.texts[text].box) < kWidestSpace * line.size;
      });
    });
  }

  const PagePieces& page_;
  /// The rows from top to bottom.
  std::vector<Row> rows_;
};

}  // namespace

std::vector<std::vector<int>> TextsByLine(const PagePieces& page, const std::vector<int>& texts) {
  return LineFinder(page).Find(texts);
}

}  // namespace host
