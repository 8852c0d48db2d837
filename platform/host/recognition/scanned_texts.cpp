#include "platform/host/recognition/scanned_texts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <utility>
#include <vector>

#include "platform/host/fonts/standard_font.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

/// Of the size: how far the words of a row may stand above and below each other. Some writers place them on the lower
/// edge of their ink.
constexpr double kOneRow = 0.35;

/// A text with its place, turned so that it runs from left to right.
struct Word {
  const PlacedText* text;
  double x;
  double y;
  /// Up to the last letter, and with the blank behind it.
  double length = 0;
  double lengthWithBlank = 0;
  /// How long it is in the size 1, in the usual letters.
  double usualLength = 0;
  /// Of the line that its matrix shows; 0 for those that show none.
  double slope = 0;
  double size = 0;
};

double Median(std::vector<std::pair<double, double>> weighted) {
  std::ranges::sort(weighted);
  double whole = 0;
  for (const auto& [value, weight] : weighted) whole += weight;
  double sum = 0;
  for (const auto& [value, weight] : weighted)
    if ((sum += weight) >= whole / 2) return value;
  return 0;
}

Word Measured(const PlacedText& text, const Matrix& back) {
  const TextObject& object = *text.object;
  const Matrix matrix = object.PreciseMatrix() * text.placement * back;
  Word word = {&text, matrix.e, matrix.f};
  word.slope = std::atan2(matrix.b, matrix.a);
  static const StandardFont& usual = StandardFont::Find("Helvetica", 0);
  const std::vector<TextEntry>& entries = object.Entries();
  double blanks = 0;
  for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
    if (entries[i].IsKerning()) continue;
    const std::u16string letters = object.State().font->Unicode(entries[i].code);
    word.lengthWithBlank = text.EndOf(i) - text.StartOf(0);
    if (IsBlank(letters)) {
      blanks += usual.Width(u' ');
      continue;
    }
    word.length = word.lengthWithBlank;
    word.usualLength += std::exchange(blanks, 0);
    for (const char16_t letter : letters) word.usualLength += usual.Width(letter);
  }
  word.usualLength /= 1000;
  return word;
}

/// All invisible texts of a page that run one way.
class ScannedWords {
 public:
  ScannedWords(std::vector<Word> words, const FloatPoint& center) : words_(std::move(words)) {
    coversBlank_ = CoversBlank();
    MeasureSizes(Painted());
    // The words of a line stand together, but only those of a whole row are far enough apart for a small angle.
    Turn(SlantOf(Painted()), center);
    Turn(SlantOf(Rows()), center);
    const std::vector<Row> rows = Rows();
    Level(rows);
    MeasureSizes(Parts(rows));
    ChooseSizes();
  }

  const std::vector<Word>& All() const { return words_; }
  bool coversBlank() const { return coversBlank_; }

 private:
  using Row = std::vector<Word*>;

  double LengthOf(const Word& word) const { return coversBlank_ ? word.lengthWithBlank : word.length; }

  /// Most writers stretch a word alone, some together with its blank, and then the letters are narrower than the ink.
  bool CoversBlank() const {
    constexpr double kTouch = 0.2;  // of the blank
    int apart = 0;
    int touching = 0;
    for (size_t i = 1; i < words_.size(); ++i) {
      const Word& word = words_[i - 1];
      const double blank = word.lengthWithBlank - word.length;
      const double gap = words_[i].x - word.x - word.lengthWithBlank;
      if (blank <= 0 || gap < -blank || gap > 2 * blank || std::abs(words_[i].y - word.y) > blank) continue;
      ++(gap > kTouch * blank ? apart : touching);
    }
    return apart > touching;
  }

  /// The lines as they were written, as far as they go on to the right.
  std::vector<Row> Painted() {
    constexpr double kSteepest = 0.05;
    std::vector<Row> rows;
    for (Word& word : words_) {
      const Word* last = rows.empty() ? nullptr : rows.back().back();
      const double step = last ? word.x - last->x : 0;
      if (step <= 0 || std::abs(word.y - last->y) > kSteepest * step) rows.emplace_back();
      rows.back().push_back(&word);
    }
    return rows;
  }

  /// What stands side by side, from left to right.
  std::vector<Row> Rows() {
    Row sorted;
    for (Word& word : words_) sorted.push_back(&word);
    std::ranges::stable_sort(sorted, std::greater(), &Word::y);
    std::vector<Row> rows;
    for (Word* word : sorted) {
      if (rows.empty() || rows.back().front()->y - word->y > kOneRow * std::min(rows.back().front()->size, word->size))
        rows.emplace_back();
      rows.back().push_back(word);
    }
    for (Row& row : rows) std::ranges::stable_sort(row, {}, &Word::x);
    return rows;
  }

  /// Cut at wide gaps: beside a heading there may be small print.
  std::vector<Row> Parts(const std::vector<Row>& rows) const {
    std::vector<Row> parts;
    for (const Row& row : rows)
      for (Word* word : row) {
        const Word* last = word == row.front() ? nullptr : parts.back().back();
        if (!last || word->x - last->x - LengthOf(*last) > last->size) parts.emplace_back();
        parts.back().push_back(word);
      }
    return parts;
  }

  void MeasureSizes(const std::vector<Row>& rows) const {
    for (const Row& row : rows) {
      double length = 0;
      double usual = 0;
      for (const Word* word : row) {
        length += LengthOf(*word);
        usual += word->usualLength;
      }
      // Spacing may take a text back behind its start.
      for (Word* word : row) word->size = usual > 0 && length > 0 ? length / usual : word->text->fontSize;
    }
  }

  static double SlantOf(const std::vector<Row>& rows) {
    std::vector<std::pair<double, double>> slopes;
    for (const Row& row : rows) {
      const Word& first = *row.front();
      const Word& last = *row.back();
      const double across = last.x - first.x;
      if (across > 0) slopes.emplace_back(std::atan((last.y - first.y) / across), across * across);
      if (row.size() == 1 && first.slope != 0) slopes.emplace_back(first.slope, first.length * first.length);
    }
    return Median(std::move(slopes));
  }

  void Turn(double slant, const FloatPoint& center) {
    const double cosine = std::cos(slant);
    const double sine = std::sin(slant);
    for (Word& word : words_) {
      const double x = word.x - center.x;
      const double y = word.y - center.y;
      word.x = center.x + cosine * x + sine * y;
      word.y = center.y + cosine * y - sine * x;
      if (word.slope != 0) word.slope -= slant;
    }
  }

  static void Level(const std::vector<Row>& rows) {
    for (const Row& row : rows) {
      std::vector<std::pair<double, double>> baselines;
      for (const Word* word : row) baselines.emplace_back(word->y, word->length);
      const double baseline = Median(std::move(baselines));
      for (Word* word : row) word->y = baseline;
    }
  }

  /// Good writers know the sizes, others take the height of a row for it. Most letters of a page are of one size, and
  /// who finds that is right.
  void ChooseSizes() {
    const double agreeing = UniteSizes();
    std::vector<Word> written = words_;
    for (Word& word : written) word.size = word.text->fontSize;
    words_.swap(written);
    if (UniteSizes() < agreeing) words_.swap(written);
  }

  /// Both ways tell the sizes but roughly. What differs little is one size, that of most letters first. Answers how
  /// long these are.
  double UniteSizes() {
    constexpr double kSame = 1.1;
    double longest = 0;
    Row sorted;
    for (Word& word : words_) sorted.push_back(&word);
    std::ranges::stable_sort(sorted, {}, &Word::size);
    while (!sorted.empty()) {
      size_t first = 0;
      size_t end = 0;
      double most = -1;
      double length = 0;
      for (size_t from = 0, to = 0; from < sorted.size(); length -= sorted[from++]->usualLength) {
        for (; to < sorted.size() && sorted[to]->size <= kSame * sorted[from]->size; ++to)
          length += sorted[to]->usualLength;
        if (length <= most) continue;
        most = length;
        first = from;
        end = to;
      }
      longest = std::max(longest, most);
      std::vector<std::pair<double, double>> sizes;
      for (size_t i = first; i < end; ++i) sizes.emplace_back(sorted[i]->size, sorted[i]->usualLength);
      const double size = Median(std::move(sizes));
      for (size_t i = first; i < end; ++i) sorted[i]->size = size;
      sorted.erase(sorted.begin() + first, sorted.begin() + end);
    }
    return longest;
  }

  std::vector<Word> words_;
  bool coversBlank_ = false;
};

}  // namespace

ScannedTexts::ScannedTexts(std::span<const PlacedText> texts, const FloatPoint& center) {
  constexpr int kInvisible = 3;
  std::array<std::vector<Word>, 4> words;
  for (const PlacedText& text : texts) {
    const TextState& state = text.object->State();
    const bool hasSize =
        state.size > 0 && text.fontSize > 0 && text.width > 0 && std::isfinite(text.fontSize * text.width);
    if (state.renderMode != kInvisible || !state.font || text.runsDown || !hasSize) continue;
    const Matrix matrix = text.object->PreciseMatrix() * text.placement;
    const int turn = QuarterTurns(matrix.a, matrix.b);
    words[turn].push_back(Measured(text, TurnBack(turn)));
  }
  for (int turn = 0; turn < 4; ++turn) {
    if (words[turn].empty()) continue;
    const Matrix back = TurnBack(turn);
    const ScannedWords scanned(std::move(words[turn]), {static_cast<float>(back.X(center.x, center.y)),
                                                        static_cast<float>(back.Y(center.x, center.y))});
    for (const Word& word : scanned.All()) {
      const TextState& state = word.text->object->State();
      const Matrix level = {word.text->width / state.size, 0, 0, word.text->fontSize / state.size, word.x, word.y};
      texts_[word.text->object] = {level * back.Inverse(), word.size, scanned.coversBlank()};
    }
  }
}

const ScannedText* ScannedTexts::Find(const PlacedText& text) const {
  const auto found = texts_.find(text.object);
  return found == texts_.end() ? nullptr : &found->second;
}

}  // namespace host
