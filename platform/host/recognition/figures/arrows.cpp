#include "platform/host/recognition/figures/arrows.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// What stands so close belongs together: a line, its tip and what it leads to.
constexpr float kNear = 3;
constexpr float kHair = 1;
constexpr float kLongestTip = 20;

struct LineEnd {
  FloatRect place = {};
  /// Of an arrow, the smallest drawing there.
  FloatRect tip = {};
};

struct Line {
  const QPD_PageObject* object;
  std::array<LineEnd, 2> ends;
  bool isSlanted = false;
  /// -1 without a tip.
  int textsBefore = -1;
};

LineEnd At(float x, float y) { return {{x, y, x, y}}; }

class ArrowFinder {
 public:
  ArrowFinder(const PagePieces& page, const std::vector<JoinedWords>& words) : page_(page), words_(words) {}

  std::vector<Arrow> Find() {
    constexpr int kMost = 500;
    FindLines();
    AddTips();
    std::vector<Arrow> arrows;
    int count = 0;
    for (const Line& line : lines_) {
      if (line.textsBefore < 0 || ++count > kMost) continue;
      Arrow arrow = {{ThingAt(line, 0), ThingAt(line, 1)}, line.textsBefore};
      if (std::ranges::all_of(arrow.things, IsEmpty)) arrow.things = {CrossedBy(line), NameAtTip(line)};
      if (std::ranges::none_of(arrow.things, IsEmpty)) arrows.push_back(arrow);
    }
    return arrows;
  }

 private:
  void FindLines() {
    const std::span<const Rule> rules = page_.rules;
    for (size_t first = 0, end; first < rules.size(); first = end) {
      for (end = first + 1; end < rules.size() && rules[end].object == rules[first].object;) ++end;
      AddPath(rules.subspan(first, end - first));
    }
    // Which way a slanted line runs is not known.
    for (const Drawing& drawing : page_.drawings) {
      const FloatRect& box = drawing.box;
      if (!RunsAslant(drawing)) continue;
      const int textsBefore = LengthOf(box) > kLongestTip ? drawing.textsBefore : -1;
      lines_.push_back({drawing.object, {At(box.left, box.bottom), At(box.right, box.top)}, true, textsBefore});
      lines_.push_back({drawing.object, {At(box.left, box.top), At(box.right, box.bottom)}, true, textsBefore});
    }
  }

  /// A line with two ends, bends included, or a frame that has none.
  void AddPath(std::span<const Rule> path) {
    constexpr size_t kMostParts = 7;
    if (path.size() > kMostParts) return;
    std::vector<LineEnd> ends;
    FloatRect box;
    for (const Rule& rule : path) {
      const FloatRect part = rule.Box();
      box = Union(box, part);
      for (const LineEnd& end : {At(part.left, part.bottom), At(part.right, part.top)})
        if (std::ranges::none_of(
                path, [&](const Rule& other) { return &other != &rule && Gap(end.place, other.Box()) < kHair; }))
          ends.push_back(end);
    }
    if (ends.size() == 2) lines_.push_back({path.front().object, {ends[0], ends[1]}});
    if (ends.empty() && HasArea(box)) frames_.push_back(box);
  }

  static float LengthOf(const FloatRect& tip) { return std::max(tip.right - tip.left, tip.top - tip.bottom); }

  static bool IsTip(const Drawing& drawing) {
    const float length = LengthOf(drawing.box);
    return !drawing.isImage && length < kLongestTip && drawing.slanted > length;
  }

  /// The line runs to the middle of its tip and is longer.
  static bool IsAtEnd(const FloatRect& tip, const Line& line, size_t which) {
    const FloatRect& end = line.ends[which].place;
    const float aside =
        std::min(std::abs(end.left - (tip.left + tip.right) / 2), std::abs(end.bottom - (tip.bottom + tip.top) / 2));
    return Gap(end, tip) < kNear && Gap(line.ends[1 - which].place, tip) > kNear &&
           (line.isSlanted || aside < 2 * kHair);
  }

  void AddTips() {
    std::vector<std::pair<Line*, size_t>> ends;
    for (Line& line : lines_)
      for (const size_t which : {0, 1}) ends.emplace_back(&line, which);
    const auto placeOf = [](const auto& end) { return end.first->ends[end.second].place.left; };
    std::ranges::sort(ends, {}, placeOf);
    for (const Drawing& drawing : page_.drawings) {
      const FloatRect& tip = drawing.box;
      if (!IsTip(drawing)) continue;
      for (auto end = std::ranges::lower_bound(ends, tip.left - kNear, {}, placeOf);
           end != ends.end() && placeOf(*end) < tip.right + kNear; ++end) {
        auto& [line, which] = *end;
        FloatRect& known = line->ends[which].tip;
        if (!IsAtEnd(tip, *line, which) || (!IsEmpty(known) && Area(known) < Area(tip))) continue;
        known = tip;
        line->textsBefore = drawing.textsBefore;
      }
    }
  }

  /// Empty where the line ends in free space. Without a tip it leads from word to word, as in a tree, whose root may
  /// have no name.
  FloatRect ThingAt(const Line& line, size_t which) const {
    const bool hasTip = !IsEmpty(line.ends[0].tip) || !IsEmpty(line.ends[1].tip);
    if (hasTip) return DrawnAt(line, which);
    const FloatRect words = WordsAt(line.ends[which].place);
    return IsEmpty(words) && !IsEmpty(WordsAt(line.ends[1 - which].place)) ? LineAt(line, which) : words;
  }

  FloatRect LineAt(const Line& line, size_t which) const {
    const auto isThere = [&](const Line& other) {
      return other.isSlanted && other.object != line.object && other.textsBefore >= 0 &&
             std::ranges::any_of(other.ends,
                                 [&](const LineEnd& end) { return Gap(end.place, line.ends[which].place) < kNear; });
    };
    const auto other = std::ranges::find_if(lines_, isThere);
    if (other == lines_.end()) return {};
    const auto& [start, end] = other->ends;
    return Ordered({start.place.left, start.place.bottom, end.place.left, end.place.bottom});
  }

  /// An axis leads nowhere, but has another one across it.
  FloatRect CrossedBy(const Line& line) const {
    const auto& [start, end] = line.ends;
    const FloatRect box = Ordered({start.place.left, start.place.bottom, end.place.left, end.place.bottom});
    const auto crosses = [&](const Rule& rule) { return rule.object != line.object && Gap(rule.Box(), box) < -kNear; };
    const auto rule = std::ranges::find_if(page_.rules, crosses);
    return rule == page_.rules.end() ? FloatRect() : rule->Box();
  }

  FloatRect NameAtTip(const Line& line) const {
    for (const LineEnd& end : line.ends)
      if (!IsEmpty(end.tip)) return WordsAt(end.tip);
    return {};
  }

  FloatRect WordsAt(const FloatRect& end) const {
    const auto isThere = [&](const JoinedWords& words) {
      return 2 * Gap(words.box, end) < words.first->size && !IsSentence(words) && !words.first->isFixed;
    };
    const auto words = std::ranges::find_if(words_, isThere);
    return words == words_.end() ? FloatRect() : words->box;
  }

  FloatRect DrawnAt(const Line& line, size_t which) const {
    const FloatRect& start = line.ends[1 - which].place;
    const FloatRect& tip = line.ends[which].tip;
    const FloatRect& end = IsEmpty(tip) ? line.ends[which].place : tip;
    // In large drawings all is larger, the white in front of a tip, too.
    const float near = std::max(kNear, LengthOf(tip) / 2);
    const auto isThere = [&](const FloatRect& box) { return Gap(box, end) < near && Overhang(end, box) > -near; };
    if (const auto frame = std::ranges::find_if(frames_, isThere); frame != frames_.end()) return *frame;
    if (const auto filled = std::ranges::find_if(page_.boxes, isThere, &FilledBox::box); filled != page_.boxes.end())
      return filled->box;
    // Shapes and lines that have nothing to do with its other end.
    for (const Drawing& drawing : page_.drawings)
      if (drawing.object != line.object && !HoldsCenter(end, drawing.box) && isThere(drawing.box) &&
          Gap(drawing.box, start) > kNear)
        return drawing.box;
    const auto crosses = [&](const Rule& rule) {
      return rule.object != line.object && Gap(rule.Box(), end) < near && Gap(rule.Box(), start) > kNear;
    };
    const auto rule = std::ranges::find_if(page_.rules, crosses);
    return rule == page_.rules.end() ? FloatRect() : rule->Box();
  }

  const PagePieces& page_;
  std::vector<Line> lines_;
  std::vector<FloatRect> frames_;
  const std::vector<JoinedWords>& words_;
};

}  // namespace

bool RunsAslant(const Drawing& drawing) {
  const FloatRect& box = drawing.box;
  return std::abs(drawing.slanted - std::hypot(box.right - box.left, box.top - box.bottom)) < kHair;
}

std::vector<Arrow> FindArrows(const PagePieces& page, const std::vector<JoinedWords>& words) {
  return ArrowFinder(page, words).Find();
}

}  // namespace host
