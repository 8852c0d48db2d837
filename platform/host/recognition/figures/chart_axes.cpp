#include "platform/host/recognition/figures/chart_axes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <string_view>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/words/joined_words.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr size_t kFewest = 3;
/// A page has no more axes than this; the rest is left out.
constexpr size_t kMostAxes = 100;

struct Number {
  FloatRect box;
  double middle = 0;  // its height
  double size = 0;
  size_t face = 0;
  /// The value with a fraction, and without one: "1.500" can be either.
  std::array<double, 2> readings = {};
};

/// The direction of an axis. Its steps are measured along it; the ticks lie across.
struct Direction {
  bool isUpright;

  double Along(const Number& number) const {
    return isUpright ? number.middle : (number.box.left + number.box.right) / 2;
  }
  double From(const Number& number) const { return isUpright ? number.box.left : number.box.bottom; }
  double To(const Number& number) const { return isUpright ? number.box.right : number.box.top; }
};

bool IsPartOfNumber(char16_t unit) {
  constexpr std::u16string_view kSigns = u"-–−+.,%°$€£ ";
  return IsDigit(unit) || kSigns.find(unit) != kSigns.npos;
}

std::optional<std::array<double, 2>> ReadNumber(std::u16string_view text) {
  constexpr std::u16string_view kMinus = u"-–−";
  constexpr size_t kLongest = 12;
  if (text.size() > kLongest || text.ends_with(u'.') || !std::ranges::all_of(text, IsPartOfNumber) ||
      std::ranges::none_of(text, IsDigit))
    return std::nullopt;
  double value = 0;
  double fraction = 1;
  bool isFraction = false;
  for (const char16_t unit : text) {
    if (unit == u'.' || unit == u',') {
      isFraction = true;
      fraction = 1;
    }
    if (!IsDigit(unit)) continue;
    value = 10 * value + DigitOf(unit);
    if (isFraction) fraction *= 10;
  }
  const double sign = text.find_first_of(kMinus) == 0 ? -1 : 1;
  return std::array{sign * value / fraction, sign * value};
}

struct Labels {
  std::vector<Number> numbers;
  /// Words with letters, none of them turned.
  std::vector<JoinedWords> names;
};

Labels ReadLabels(const std::vector<TextPiece>& texts) {
  // Both are parts of the letter size.
  constexpr double kBlank = 0.4;
  constexpr double kOneBaseline = 0.1;
  Labels labels;
  for (const JoinedWords& words : JoinWords(texts, kBlank, kOneBaseline)) {
    const TextPiece& piece = *words.first;
    const double middle = piece.turn == 0 ? piece.Middle() : (words.box.bottom + words.box.top) / 2;
    if (const auto readings = ReadNumber(words.text))
      labels.numbers.push_back({words.box, middle, piece.size, piece.face, *readings});
    else if (piece.turn == 0 && HasLetter(words.text))
      labels.names.push_back(words);
  }
  return labels;
}

class AxisFinder {
 public:
  AxisFinder(const PagePieces& page, Labels labels)
      : page_(page), numbers_(std::move(labels.numbers)), names_(std::move(labels.names)) {
    for (const Rule& rule : page.rules) rules_[rule.isHorizontal].push_back(&rule);
    for (auto& rules : rules_) std::ranges::sort(rules, {}, &Rule::position);
    dots_ = rules_[true];
    std::ranges::sort(dots_, {}, PlaceOf);
    std::ranges::sort(names_, {}, MiddleOf);
  }

  std::vector<ChartAxis> Find() {
    for (const bool isUpright : {true, false})
      for (const bool atEnd : {true, false}) FindAligned({isUpright}, atEnd);
    return std::move(axes_);
  }

 private:
  static std::pair<double, double> PlaceOf(const Rule* rule) { return {rule->position, rule->from}; }
  static double MiddleOf(const JoinedWords& words) { return words.first->Middle(); }

  /// Gathers numbers that begin, or end, at one line along the axis, and looks for steps among them.
  void FindAligned(const Direction& direction, bool atEnd) {
    constexpr double kOneLine = 0.25;  // of the size
    const auto edge = [&](const Number& number) { return atEnd ? direction.To(number) : direction.From(number); };
    std::ranges::sort(numbers_, {}, edge);
    for (auto first = numbers_.begin(), end = first; first != numbers_.end(); first = end) {
      while (end != numbers_.end() && edge(*end) - edge(*first) < kOneLine * first->size) ++end;
      if (end == first) ++end;
      std::vector<Number> row(first, end);
      if (row.size() < kFewest) continue;
      std::ranges::sort(row, {}, [&](const Number& number) { return direction.Along(number); });
      for (const size_t reading : {0, 1}) FindSteps(direction, row, reading);
    }
  }

  /// Finds runs of numbers whose values grow evenly with their places.
  void FindSteps(const Direction& direction, const std::vector<Number>& row, size_t reading) {
    constexpr double kInexact = 0.06;
    const auto slope = [&](size_t i) {
      return (row[i].readings[reading] - row[i - 1].readings[reading]) /
             std::max(direction.Along(row[i]) - direction.Along(row[i - 1]), 0.1);
    };
    for (size_t first = 0, end; first + 1 < row.size(); first = end - 1) {
      const double step = slope(first + 1);
      for (end = first + 2; end < row.size() && std::abs(slope(end) - step) < kInexact * std::abs(step);) ++end;
      if (end - first >= kFewest && step != 0) AddAxis(direction, {row.begin() + first, row.begin() + end});
    }
  }

  void AddAxis(const Direction& direction, const std::vector<Number>& numbers) {
    if (AreParted(direction, numbers)) return;
    const Number& first = numbers.front();
    ChartAxis axis = {direction.isUpright, {}, {}, first.size, first.face};
    for (const Number& number : numbers) axis.numbers = Union(axis.numbers, number.box);
    const auto isKnown = [&](const ChartAxis& other) { return HoldsCenter(other.numbers, axis.numbers); };
    if (axes_.size() >= kMostAxes || std::ranges::any_of(axes_, isKnown)) return;
    axis.ticks = TicksOf(direction, numbers, 0);
    if (IsEmpty(axis.ticks)) {
      axis.ticks = TicksOf(direction, numbers, ShiftOf(direction, first));
      axis.isShifted = true;
    }
    if (!IsEmpty(axis.ticks)) axes_.push_back(axis);
  }

  /// Whether rules part the numbers into cells. One rule may run between them: it is the line of the other axis.
  bool AreParted(const Direction& direction, const std::vector<Number>& numbers) const {
    constexpr double kOneLine = 1;
    const double across = (direction.From(numbers.front()) + direction.To(numbers.front())) / 2;
    const std::vector<const Rule*>& rules = rules_[direction.isUpright];
    const auto isBefore = [&](const Number& number) {
      return [&](const Rule* rule) { return rule->position < direction.Along(number); };
    };
    const auto last = std::ranges::partition_point(rules, isBefore(numbers.back()));
    const auto isBetween = [&](const Rule* rule) { return rule->from < across && rule->to > across; };
    const auto line = std::find_if(std::ranges::partition_point(rules, isBefore(numbers.front())), last, isBetween);
    return std::any_of(
        line, last, [&](const Rule* rule) { return isBetween(rule) && rule->position - (*line)->position > kOneLine; });
  }

  /// Returns the box around the ticks beside the numbers, each `shift` above or to the right of its number's middle. It
  /// is empty unless most of the numbers have one.
  FloatRect TicksOf(const Direction& direction, const std::vector<Number>& numbers, double shift) const {
    constexpr double kMost = 0.7;
    constexpr double kAtMiddle = 0.25;  // of the size
    FloatRect all;
    FloatRect leaders;
    size_t count = 0;
    size_t led = 0;
    for (const Number& number : numbers) {
      const Rule* tick = TickOf(direction, number, shift, kAtMiddle * number.size);
      if (!tick) continue;
      all = Union(all, tick->Box());
      ++count;
      if (!direction.isUpright) continue;
      const Rule line = LineOf(*tick, number.size);
      if (!LeadsFromName(line, number)) continue;
      leaders = Union(leaders, line.Box());
      ++led;
    }
    if (count < std::max<double>(kFewest, kMost * numbers.size())) return {};
    return 2 * led > count && !HoldsPlot(leaders) ? FloatRect() : all;
  }

  /// Returns how far the nearest line is from the middle of the number, for numbers in the corners of a grid.
  double ShiftOf(const Direction& direction, const Number& number) const {
    const Rule* line = TickOf(direction, number, 0, number.size);
    return line ? line->position - direction.Along(number) : 0;
  }

  const Rule* TickOf(const Direction& direction, const Number& number, double shift, double near) const {
    const double place = direction.Along(number) + shift;
    const std::vector<const Rule*>& rules = rules_[direction.isUpright];
    const auto isBefore = [&](const Rule* rule) { return rule->position < place - near; };
    for (auto rule = std::ranges::partition_point(rules, isBefore);
         rule != rules.end() && (*rule)->position < place + near; ++rule)
      if (EndsAt(**rule, direction.From(number), direction.To(number), number.size)) return *rule;
    return nullptr;
  }

  static bool EndsAt(const Rule& rule, double from, double to, double size) {
    // Both are parts of the letter size.
    constexpr double kFar = 1.5;
    constexpr double kOverlap = 0.25;
    const double gap = std::max(rule.from - to, from - rule.to);
    return gap > -kOverlap * size && gap < kFar * size;
  }

  /// Returns the whole line that the dot belongs to. Its dots may be painted one by one, closer than the letter size.
  Rule LineOf(const Rule& dot, double size) const {
    const auto goesOn = [size](const Rule* a, const Rule* b) {
      return a->position == b->position && b->from - a->to < size;
    };
    const auto first = std::ranges::lower_bound(dots_, PlaceOf(&dot), {}, PlaceOf);
    Rule line = dot;
    for (auto before = first; before != dots_.begin() && goesOn(before[-1], before[0]);) line.from = (*--before)->from;
    for (auto next = first; next + 1 != dots_.end() && goesOn(next[0], next[1]);)
      line.to = std::max(line.to, (*++next)->to);
    return line;
  }

  /// Whether the rule leads to the number from words in the same line, as from a dish to its price.
  bool LeadsFromName(const Rule& rule, const Number& number) const {
    constexpr double kOneLine = 0.25;  // of the size
    const double near = kOneLine * number.size;
    const auto first = std::ranges::lower_bound(names_, number.middle - near, {}, MiddleOf);
    const auto last = std::ranges::upper_bound(names_, number.middle + near, {}, MiddleOf);
    return std::any_of(first, last, [&](const JoinedWords& name) {
      return EndsAt(rule, name.box.left, name.box.right, name.first->size);
    });
  }

  /// Whether bars or curves lie between the lines, as in a chart with a second axis. The ground of a table's row goes
  /// on beside the lines and doesn't count.
  bool HoldsPlot(const FloatRect& lines) const {
    constexpr float kThickestLine = 3;
    const auto isPlot = [&](const auto& drawn) {
      const FloatRect& box = drawn.box;
      return box.top - box.bottom > kThickestLine && HoldsCenter(lines, box) && box.left > lines.left - kThickestLine &&
             box.right < lines.right + kThickestLine;
    };
    return std::ranges::any_of(page_.boxes, isPlot) || std::ranges::any_of(page_.drawings, isPlot);
  }

  const PagePieces& page_;
  std::vector<Number> numbers_;
  std::vector<JoinedWords> names_;                 // from the lowest to the highest
  std::array<std::vector<const Rule*>, 2> rules_;  // the horizontal ones are ticks of an upright axis
  std::vector<const Rule*> dots_;                  // the horizontal ones, row by row
  std::vector<ChartAxis> axes_;
};

}  // namespace

std::vector<ChartAxis> FindAxes(const PagePieces& page) {
  const auto isNumber = [](const TextPiece& piece) { return std::ranges::all_of(piece.text, IsPartOfNumber); };
  if (page.rules.size() < kFewest || std::ranges::count_if(page.texts, isNumber) < std::ptrdiff_t{kFewest}) return {};
  Labels labels = ReadLabels(page.texts);
  if (labels.numbers.size() < kFewest) return {};
  return AxisFinder(page, std::move(labels)).Find();
}

}  // namespace host
