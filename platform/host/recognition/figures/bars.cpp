#include "platform/host/recognition/figures/bars.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/words/color_hash.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr size_t kFewestBars = 3;
/// Bars are alike when their feet, or their widths, differ by less.
constexpr float kOneFoot = 1;

struct Bar {
  FloatRect box;
  uint64_t color;
  /// Whether the bar hangs from its line, as for a value below zero.
  bool hangs;

  float Foot() const { return hangs ? box.top : box.bottom; }
  float Length() const { return box.top - box.bottom; }
  float Width() const { return box.right - box.left; }
  /// Returns the other box mirrored for a hanging bar, as if the bar stood.
  FloatRect Standing(const FloatRect& other) const {
    return hangs ? FloatRect{other.left, -other.top, other.right, -other.bottom} : other;
  }
};

struct BarLabel {
  FloatRect box;
  const JoinedWords* words;
};

const FloatRect& BoxOf(const FloatRect& text) { return text; }
const FloatRect& BoxOf(const BarLabel& label) { return label.box; }

/// Things sorted from left to right by their middle.
template <typename Thing>
class Row {
 public:
  explicit Row(std::vector<Thing> things) : things_(std::move(things)) { std::ranges::sort(things_, {}, kMiddle); }

  const std::vector<Thing>& All() const { return things_; }
  /// Returns the things whose middle lies between the sides of the bar: on it, above and below.
  std::span<const Thing> At(const Bar& bar) const {
    return {std::ranges::lower_bound(things_, 2 * bar.box.left, {}, kMiddle),
            std::ranges::upper_bound(things_, 2 * bar.box.right, {}, kMiddle)};
  }

 private:
  static constexpr auto kMiddle = [](const Thing& thing) { return BoxOf(thing).left + BoxOf(thing).right; };

  std::vector<Thing> things_;
};

/// Whether the text is a number, perhaps with its unit behind it. Codes have digits behind their letters.
bool IsValue(std::u16string_view text) {
  const auto letter = std::ranges::find_if(text, IsLetter);
  return std::any_of(text.begin(), letter, IsDigit) && std::none_of(letter, text.end(), IsDigit);
}

/// Visits each run of bars whose values are about equal.
template <typename Value, typename Visit>
void ForEachRun(std::span<Bar> bars, Value value, Visit visit) {
  std::ranges::sort(bars, {}, value);
  for (size_t first = 0, end; first < bars.size(); first = end) {
    for (end = first + 1; end < bars.size() && value(bars[end]) - value(bars[end - 1]) < kOneFoot;) ++end;
    if (end - first >= kFewestBars) visit(bars.subspan(first, end - first));
  }
}

/// Finds either upright or lying bars. For lying ones the whole page is turned, so that they stand, too.
class BarFinder {
 public:
  BarFinder(const PagePieces& page, const std::vector<JoinedWords>& words, bool areUpright)
      : areUpright_(areUpright), rules_(page.rules), labels_(LabelsOf(words)), texts_(TextsOf(page)) {}

  std::vector<Bars> Find(const std::vector<FilledBox>& boxes) {
    std::vector<Bar> bars;
    for (const FilledBox& filled : boxes) {
      boxes_.push_back({Turned(filled.box), filled.color});
      for (const bool hangs : {false, true}) bars.push_back({boxes_.back().box, filled.color, hangs});
    }
    ForEachRun(std::span(bars), std::mem_fn(&Bar::Foot), [&](std::span<Bar> line) {
      ForEachRun(line, std::mem_fn(&Bar::Width), [&](std::span<Bar> alike) { FindIn(alike); });
    });
    return std::move(found_);
  }

 private:
  FloatRect Turned(const FloatRect& box) const {
    return areUpright_ ? box : FloatRect{box.bottom, box.left, box.top, box.right};
  }

  std::vector<BarLabel> LabelsOf(const std::vector<JoinedWords>& words) const {
    std::vector<BarLabel> labels;
    for (const JoinedWords& one : words) labels.push_back({Turned(one.box), &one});
    return labels;
  }

  std::vector<FloatRect> TextsOf(const PagePieces& page) const {
    std::vector<FloatRect> texts;
    for (const TextPiece& piece : page.texts)
      if (HasLetter(piece.text)) texts.push_back(Turned(piece.box));
    return texts;
  }

  /// Parts bars of one width on one line into charts, which may stand side by side, and judges each.
  void FindIn(std::span<Bar> alike) {
    constexpr float kFarthest = 3;  // of the usual step
    const auto placeOf = [](const Bar& bar) { return bar.box.left; };
    const auto overlap = [](const Bar& bar, const Bar& next) { return next.box.left < bar.box.right - kOneFoot; };
    std::ranges::sort(alike, {}, placeOf);
    // Bars that overlap are cells of one row and the next, or the parts of longer bars.
    if (std::ranges::adjacent_find(alike, overlap) != alike.end()) {
      const auto hanging = std::ranges::stable_partition(alike, [](const Bar& bar) { return !bar.hangs; });
      alike = alike.first(alike.size() - hanging.size());
    }
    if (alike.size() < kFewestBars || std::ranges::adjacent_find(alike, overlap) != alike.end()) return;
    std::vector<float> steps;
    for (size_t i = 1; i < alike.size(); ++i) steps.push_back(placeOf(alike[i]) - placeOf(alike[i - 1]));
    const auto usual = steps.begin() + std::ssize(steps) / 2;
    std::ranges::nth_element(steps, usual);
    for (size_t first = 0, end; first < alike.size(); first = end) {
      for (end = first + 1; end < alike.size() && placeOf(alike[end]) - placeOf(alike[end - 1]) < kFarthest * *usual;)
        ++end;
      if (end - first >= kFewestBars) Judge(alike.subspan(first, end - first));
    }
  }

  /// Whether another box of the same colour goes on behind the end of the bar, between the same lines, as the grounds
  /// of cells do. Those go on beside it, too. So do bars of one height, but with none above or below them.
  bool GoesOn(const Bar& bar) const {
    const auto meet = [](float a, float b) { return std::abs(a - b) < kOneFoot; };
    const FloatRect& own = bar.box;
    bool isInRow = false;
    bool isInColumn = false;
    for (const FilledBox& next : boxes_) {
      if (next.color != bar.color) continue;
      const FloatRect& box = next.box;
      if (meet(box.left, own.left) && meet(box.right, own.right)) {
        if (bar.hangs ? meet(box.top, own.bottom) : meet(box.bottom, own.top)) return true;
        isInColumn |= box.bottom > own.top || box.top < own.bottom;
      } else if (meet(box.bottom, own.bottom) && meet(box.top, own.top)) {
        isInRow |= meet(box.left, own.right) || meet(box.right, own.left);
      }
    }
    return isInRow && isInColumn;
  }

  void Judge(std::span<const Bar> bars) {
    constexpr float kAlike = 3;  // cells are less wide where they have a border
    const auto [shortest, longest] = std::ranges::minmax(bars, {}, &Bar::Length);
    FloatRect all;
    for (const Bar& bar : bars) all = Union(all, bar.box);
    if (longest.Length() - shortest.Length() < kAlike ||
        2 * std::ranges::count_if(bars, [&](const Bar& bar) { return GoesOn(bar); }) > std::ssize(bars))
      return;
    // The cells of a table touch each other.
    const bool areApart = std::ranges::adjacent_find(bars, [](const Bar& bar, const Bar& next) {
                            return next.box.left < bar.box.right + kOneFoot;
                          }) == bars.end();
    std::vector<const BarLabel*> numbers;
    std::vector<const BarLabel*> names;
    size_t written = 0;
    for (const Bar& bar : bars) {
      written += IsWrittenOn(bar, areUpright_ && areApart);
      if (const BarLabel* number = NumberOf(bar)) numbers.push_back(number);
      if (const BarLabel* name = NameOf(bar, longest.Length())) names.push_back(name);
    }
    const auto areMost = [&](size_t count) { return 2 * count > bars.size(); };
    if (areMost(written) || !(areMost(numbers.size()) || (areMost(names.size()) && StandOnLine(all)))) return;
    for (const BarLabel* number : numbers) all = Union(all, number->box);
    // A column of running text may stand beside the chart.
    if (std::ranges::none_of(names, [](const BarLabel* name) { return IsSentence(*name->words); }))
      for (const BarLabel* name : names) all = Union(all, name->box);
    const TextPiece& text = *(numbers.empty() ? names : numbers).front()->words->first;
    const bool sayAll = !areUpright_ && names.size() == bars.size() && numbers.size() == bars.size();
    found_.push_back({Turned(all), text.size, text.face, sayAll});
  }

  /// Whether words are written on the bar, or more than the one number that it may carry.
  bool IsWrittenOn(const Bar& bar, bool mayCarryNumber) const {
    const auto isOn = [&bar](const auto& thing) { return HoldsCenter(bar.box, BoxOf(thing)); };
    const auto isWord = [&](const BarLabel& label) { return isOn(label) && !IsValue(label.words->text); };
    return std::ranges::any_of(texts_.At(bar), isOn) || std::ranges::any_of(labels_.At(bar), isWord) ||
           std::ranges::count_if(labels_.At(bar), isOn) > mayCarryNumber;
  }

  /// Returns the number right behind the end of the bar, or null. The numbers of a table stand in a column instead,
  /// however far the bars go. Those of upright bars may stand on the bar.
  const BarLabel* NumberOf(const Bar& bar) const {
    constexpr double kOverlap = 0.25;  // of the size
    const FloatRect standing = bar.Standing(bar.box);
    const auto isNumber = [&](const BarLabel& label) {
      const double size = label.words->first->size;
      const float start = bar.Standing(label.box).bottom;
      return IsValue(label.words->text) && !IsSentence(*label.words) && start < standing.top + kNear * size &&
             start > (areUpright_ ? standing.bottom : standing.top - kOverlap * size);
    };
    const std::span<const BarLabel> labels = labels_.At(bar);
    const auto number = std::ranges::find_if(labels, isNumber);
    return number == labels.end() ? nullptr : &*number;
  }

  /// Returns the nearest words below the bar, or in front of a lying one; null when they are too far off.
  const BarLabel* NameOf(const Bar& bar, double longest) const {
    const BarLabel* nearest = nullptr;
    for (const BarLabel& label : labels_.At(bar))
      if (label.box.top < bar.box.bottom && (!nearest || label.box.top > nearest->box.top)) nearest = &label;
    const bool isNear =
        nearest && bar.box.bottom - nearest->box.top < (areUpright_ ? kNear * nearest->words->first->size : longest);
    return isNear ? nearest : nullptr;
  }

  /// Whether the upright bars have a common line below them. Pictures with names below them have none.
  bool StandOnLine(const FloatRect& bars) const {
    return areUpright_ && std::ranges::any_of(rules_, [&](const Rule& rule) {
             return rule.isHorizontal && std::abs(rule.position - bars.bottom) < kOneFoot &&
                    rule.from < bars.left + kOneFoot && rule.to > bars.right - kOneFoot;
           });
  }

  static constexpr double kNear = 1.5;  // of the size

  const bool areUpright_;
  const std::vector<Rule>& rules_;
  const Row<BarLabel> labels_;
  const Row<FloatRect> texts_;  // with letters
  std::vector<FilledBox> boxes_;
  std::vector<Bars> found_;
};

}  // namespace

std::vector<Bars> FindBars(const PagePieces& page, const std::vector<JoinedWords>& words) {
  constexpr size_t kMostBoxes = 2000;  // a page with more shows a drawing or a map
  std::vector<FilledBox> boxes;
  std::ranges::copy_if(page.boxes, std::back_inserter(boxes),
                       [](const FilledBox& filled) { return filled.color != HashOfPaper(); });
  if (boxes.size() < kFewestBars || boxes.size() > kMostBoxes) return {};
  std::vector<Bars> found;
  for (const bool areUpright : {true, false})
    std::ranges::move(BarFinder(page, words, areUpright).Find(boxes), std::back_inserter(found));
  return found;
}

}  // namespace host
