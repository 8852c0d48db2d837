/*
 * Finds arrows by looking for what lies at both ends of each line that has a tip. Each end is
 * matched against frames, filled boxes, drawings and rules, in this order. A line with nothing at
 * either end is tried as an axis instead, with the rule across it and the name at its tip as its
 * two things. Arrows with only one thing are dropped, and the branches that `FindBranches` makes
 * of the same lines and words are added at the end.
 */
#include "platform/host/recognition/figures/arrows.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/branches.h"
#include "platform/host/recognition/figures/drawn_lines.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

class ArrowFinder {
 public:
  ArrowFinder(const PagePieces& page, const std::vector<JoinedWords>& words)
      : page_(page), drawn_(FindLines(page)), words_(words) {}

  std::vector<Arrow> Find() {
    constexpr int kMost = 500;
    std::vector<Arrow> arrows;
    int count = 0;
    for (const DrawnLine& line : drawn_.lines) {
      // Lines without a tip don't count towards the limit, but stay in `drawn_.lines` for
      // `FindBranches`.
      if (!line.HasTip() || ++count > kMost) continue;
      Arrow arrow = {{DrawnAt(line, 0), DrawnAt(line, 1)}, line.textsBefore};
      // Only when both ends are empty: an arrow with one thing found is not completed with a name
      // or a crossing rule.
      if (std::ranges::all_of(arrow.things, IsEmpty)) arrow.things = {CrossedBy(line), NameAtTip(line)};
      if (std::ranges::none_of(arrow.things, IsEmpty)) arrows.push_back(arrow);
    }
    std::ranges::move(FindBranches(drawn_.lines, words_), std::back_inserter(arrows));
    return arrows;
  }

 private:
  /// Returns the box of a rule that crosses the line, or an empty one. An axis has nothing at its ends, but another
  /// axis across it.
  FloatRect CrossedBy(const DrawnLine& line) const {
    const FloatRect box = line.Box();
    const auto crosses = [&](const Rule& rule) {
      // The gap must be below zero by more than `kTouchingLine`, so a rule that merely meets the
      // line does not cross it.
      return rule.object != line.object && Gap(rule.Box(), box) < -kTouchingLine;
    };
    const auto rule = std::ranges::find_if(page_.rules, crosses);
    return rule == page_.rules.end() ? FloatRect() : rule->Box();
  }

  // Uses the first end that has a tip; `Find` calls this only for lines with one.
  FloatRect NameAtTip(const DrawnLine& line) const {
    for (const DrawnLine::End& end : line.ends)
      if (!IsEmpty(end.tip)) return WordsAt(end.tip);
    return {};
  }

  FloatRect WordsAt(const FloatRect& end) const {
    const auto isThere = [&](const JoinedWords& words) {
      // Words must be nearer than half their font size, so at size 12 less than 6 away. Sentences
      // are skipped, as they are text that happens to stand there.
      return 2 * Gap(words.box, end) < words.first->size && !IsSentence(words) && !words.first->isFixed;
    };
    const auto words = std::ranges::find_if(words_, isThere);
    return words == words_.end() ? FloatRect() : words->box;
  }

  // Returns the first match in the order of the page, not the nearest one, or an empty box.
  FloatRect DrawnAt(const DrawnLine& line, size_t which) const {
    const FloatRect& start = line.ends[1 - which].place;
    const FloatRect& tip = line.ends[which].tip;
    const FloatRect& end = IsEmpty(tip) ? line.ends[which].place : tip;
    // The larger a tip is, the more white may be in front of it.
    const float near = std::max(kTouchingLine, LengthOf(tip) / 2);
    const auto isThere = [&](const FloatRect& box) { return Gap(box, end) < near && Overhang(end, box) > -near; };
    if (const auto frame = std::ranges::find_if(drawn_.frames, isThere); frame != drawn_.frames.end()) return *frame;
    if (const auto filled = std::ranges::find_if(page_.boxes, isThere, &FilledBox::box); filled != page_.boxes.end())
      return filled->box;
    // A shape or a line counts unless it also touches the other end of the arrow.
    for (const Drawing& drawing : page_.drawings)
      if (drawing.object != line.object && !HoldsCenter(end, drawing.box) && isThere(drawing.box) &&
          Gap(drawing.box, start) > kTouchingLine)
        return drawing.box;
    const auto crosses = [&](const Rule& rule) {
      return rule.object != line.object && Gap(rule.Box(), end) < near && Gap(rule.Box(), start) > kTouchingLine;
    };
    const auto rule = std::ranges::find_if(page_.rules, crosses);
    return rule == page_.rules.end() ? FloatRect() : rule->Box();
  }

  // The page and the words are only referred to, so both have to outlive the finder.
  const PagePieces& page_;
  const DrawnLines drawn_;
  const std::vector<JoinedWords>& words_;
};

}  // namespace

bool RunsAslant(const Drawing& drawing) {
  const FloatRect& box = drawing.box;
  // Compares with the diagonal of the box. A box of 30 by 40 has a diagonal of 50, so a `slanted`
  // of 50 passes, while 85, as for two strokes in a V, does not.
  return std::abs(drawing.slanted - std::hypot(box.right - box.left, box.top - box.bottom)) < kHair;
}

std::vector<Arrow> FindArrows(const PagePieces& page, const std::vector<JoinedWords>& words) {
  return ArrowFinder(page, words).Find();
}

}  // namespace host
