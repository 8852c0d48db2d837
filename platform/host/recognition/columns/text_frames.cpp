#include "platform/host/recognition/columns/text_frames.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <map>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/drawn_frames.h"
#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

namespace {

/// Whether the drawing may be a frame. Its round corners are short beside its sides then.
bool CanBeFrame(const Drawing& drawing) {
  constexpr double kRoundCorners = 0.5;  // of the sides
  const FloatRect& box = drawing.box;
  return !drawing.isImage && !drawing.isArrow &&
         drawing.slanted < kRoundCorners * (box.right - box.left + box.top - box.bottom);
}

class FrameFinder {
 public:
  FrameFinder(std::vector<FloatRect> frames, const std::vector<LayoutLine>& lines)
      : frames_(std::move(frames)), lines_(lines) {}

  std::vector<FloatRect> Find() {
    std::erase_if(frames_, [this](const FloatRect& frame) { return !HoldsLines(frame); });
    for (const LayoutLine& line : lines_)
      if (std::ranges::none_of(frames_, [&](const FloatRect& frame) { return HoldsCenter(frame, line.box); }) &&
          !GoesOnFromAbove(line))
        outside_.insert(std::lround(line.baseline));
    std::erase_if(frames_, [this](const FloatRect& frame) { return IsStripe(frame); });
    return std::move(frames_);
  }

 private:
  /// Whether several lines stand in the frame, none of them runs over its edges, and none of their columns goes on
  /// above or below. A ground may begin and end anywhere beside a text, so that alone tells nothing.
  bool HoldsLines(const FloatRect& frame) const {
    size_t count = 0;
    for (const LayoutLine& line : lines_) {
      if (CrossesEdge(line.box, frame) || RunsOverSide(line.box, frame)) return false;
      if (!HoldsCenter(frame, line.box)) continue;
      // Whatever sticks out in front of the frame, such as the number of a line, shows that it is none.
      if (line.box.left < frame.left - kOverhang) return false;
      ++count;
    }
    const auto goesOn = [&](const LayoutLine& line) { return GoesOnFrom(frame, line) || GoesOnInto(frame, line); };
    return count > 1 && count < lines_.size() && std::ranges::none_of(lines_, goesOn);
  }

  /// Whether the line runs over the upper or the lower edge of the frame, by more than letters hang out.
  static bool CrossesEdge(const FloatRect& line, const FloatRect& frame) {
    const float deep = (line.top - line.bottom) / 4;
    const auto crosses = [&](float edge) { return line.bottom < edge - deep && line.top > edge + deep; };
    return line.left < frame.right && line.right > frame.left && (crosses(frame.bottom) || crosses(frame.top));
  }

  /// Whether the line begins in the frame and goes on beside it, or the other way round. The frame belongs to some of
  /// its words then. A line may stand out by a letter or two.
  static bool RunsOverSide(const FloatRect& line, const FloatRect& frame) {
    const float middle = (line.bottom + line.top) / 2;
    const float deep = 2 * (line.top - line.bottom);
    const auto runsOver = [&](float side) { return line.left < side - deep && line.right > side + deep; };
    return middle > frame.bottom && middle < frame.top && (runsOver(frame.left) || runsOver(frame.right));
  }

  /// Whether the line below the frame is as far from the last line in it as the lines in it are from each other.
  bool GoesOnFrom(const FloatRect& frame, const LayoutLine& line) const {
    constexpr float kOneDistance = 2;
    if (line.box.top > frame.bottom + kOverhang || frame.bottom - line.box.top > 2 * line.look.size) return false;
    const LayoutLine* last = FindAbove(line);
    const LayoutLine* before = last && HoldsCenter(frame, last->box) ? FindAbove(*last) : nullptr;
    return before && HoldsCenter(frame, before->box) && AreFlush(*last, line) && AreFlush(*before, *last) &&
           last->baseline - line.baseline < before->baseline - last->baseline + kOneDistance;
  }

  /// Whether the first line in the frame goes on from the lines right above it: flush with them, or in their sentence.
  /// Text with a frame of its own is indented and stands apart.
  bool GoesOnInto(const FloatRect& frame, const LayoutLine& line) const {
    constexpr double kNextLine = 1.6;  // of the size
    if (!HoldsCenter(frame, line.box) || line.box.top < frame.top - 2 * line.look.size) return false;
    const LayoutLine* last = FindAbove(line);
    if (last && !HoldsCenter(frame, last->box) && last->baseline - line.baseline < kNextLine * line.look.size &&
        HeardTextOf(*last).GoesOnBelow(HeardTextOf(line)))
      return true;
    const LayoutLine* before = last && !HoldsCenter(frame, last->box) ? FindAbove(*last) : nullptr;
    return before && AreFlush(*last, line) && AreFlush(*before, *last) &&
           last->box.bottom - line.box.top < 2 * line.look.size;
  }

  static bool AreFlush(const LayoutLine& upper, const LayoutLine& lower) {
    constexpr float kFlush = 2;
    return AreAlike(upper.look, lower.look) && std::abs(upper.start - lower.start) < kFlush;
  }

  /// Returns the next line above in the same column, or null.
  const LayoutLine* FindAbove(const LayoutLine& line) const {
    const LayoutLine* above = nullptr;
    for (const LayoutLine& other : lines_)
      if (AreStacked(other, line) && (!above || other.baseline < above->baseline)) above = &other;
    return above;
  }

  /// Whether the line continues the sentence right above it. It has nothing to do with what happens to stand beside it
  /// then.
  bool GoesOnFromAbove(const LayoutLine& line) const {
    const LayoutLine* above = FindAbove(line);
    return above && HeardTextOf(*above).GoesOnBelow(HeardTextOf(line));
  }

  /// Whether the frame is a mere ornament: most of its lines go on beside it, as dates do with what happened then.
  bool IsStripe(const FloatRect& frame) const {
    size_t count = 0;
    size_t goOn = 0;
    for (const LayoutLine& line : lines_) {
      if (!HoldsCenter(frame, line.box)) continue;
      ++count;
      goOn += outside_.contains(std::lround(line.baseline));
    }
    return 2 * goOn > count;
  }

  static constexpr float kOverhang = 2;

  std::vector<FloatRect> frames_;
  const std::vector<LayoutLine>& lines_;
  /// The baselines of the lines that stand in none of the frames.
  std::set<long> outside_;
};

/// Whether the frame is the bar of a fraction, or underlines a word: something stands right on it, and words there or
/// below are as wide. Names are signed on wider rules, and headings stand above them.
bool IsUnderWords(const FloatRect& frame, const std::vector<LayoutLine>& lines) {
  const auto whiteOf = [](const FloatRect& line) { return (line.top - line.bottom) / 4; };
  const auto standsOn = [&](const LayoutLine& line) {
    return ShareColumn(line.box, frame) && std::abs(line.box.bottom - frame.top) < whiteOf(line.box);
  };
  const auto fills = [&](const LayoutLine& line) {
    const float white = whiteOf(line.box);
    return (standsOn(line) || HoldsCenter(frame, line.box)) && line.box.left < frame.left + white &&
           line.box.right > frame.right - white;
  };
  return std::ranges::any_of(lines, standsOn) && std::ranges::any_of(lines, fills);
}

/// Parts of a frame that are read one after the other.
struct Run {
  std::vector<PagePart>::iterator begin;
  std::ptrdiff_t count = 0;
  FloatRect box = {};
};

/// Returns the run with most parts, or the largest of several with as many.
template <typename IsInside>
Run LongestRun(std::vector<PagePart>::iterator part, std::vector<PagePart>::iterator end, IsInside isInside) {
  Run longest = {part};
  while (part != end) {
    Run run = {part};
    for (; part != end && isInside(*part); ++part) run.box = Union(run.box, part->box);
    run.count = part - run.begin;
    if (std::pair(run.count, Area(run.box)) > std::pair(longest.count, Area(longest.box))) longest = run;
    part = std::find_if(part, end, isInside);
  }
  return longest;
}

}  // namespace

std::vector<FloatRect> FindTextFrames(const PagePieces& page, const std::vector<LayoutLine>& lines) {
  constexpr size_t kMost = 200;  // more are a drawing
  std::vector<FloatRect> frames;
  for (const FilledBox& filled : page.boxes) frames.push_back(filled.box);
  for (const Drawing& drawing : page.drawings)
    if (CanBeFrame(drawing)) frames.push_back(drawing.box);
  if (frames.size() > kMost) return {};
  frames = FrameFinder(std::move(frames), lines).Find();
  std::ranges::stable_sort(frames, std::greater(), Area);
  return frames;
}

std::vector<FloatRect> FindAllFrames(const PagePieces& page, std::vector<FloatRect> frames,
                                     const std::vector<LayoutLine>& lines) {
  std::vector<FloatRect> drawn = FrameFinder(FindDrawnFrames(page.rules), lines).Find();
  std::erase_if(drawn, [&lines](const FloatRect& frame) { return IsUnderWords(frame, lines); });
  std::ranges::move(drawn, std::back_inserter(frames));
  return frames;
}

void MarkFramed(const std::vector<FloatRect>& frames, std::vector<LayoutLine>* lines) {
  const auto depthOf = [&frames](const LayoutLine& line) {
    return std::ranges::count_if(frames, [&line](const FloatRect& frame) { return HoldsCenter(frame, line.box); });
  };
  std::map<std::ptrdiff_t, size_t> letters;
  for (const LayoutLine& line : *lines) letters[depthOf(line)] += line.text.size();
  const auto most = std::ranges::max_element(letters, {}, [](const auto& depth) { return depth.second; });
  for (LayoutLine& line : *lines) line.isFramed = depthOf(line) > most->first;
}

void KeepFramesWhole(const std::vector<FloatRect>& frames, std::vector<PagePart>* parts) {
  for (const FloatRect& frame : frames) {
    const auto isInside = [&frame](const PagePart& part) { return HoldsCenter(frame, part.box); };
    const auto early = std::ranges::find_if(*parts, isInside);
    const Run most = LongestRun(early, parts->end(), isInside);
    // A part that was read too early, such as a button in the corner, comes last.
    const bool isTooEarly = early != most.begin && !IsReadFirst(early->box, most.begin->box);
    const auto end = std::stable_partition(most.begin, parts->end(), isInside);
    const auto first = std::stable_partition(early, most.begin, std::not_fn(isInside));
    if (isTooEarly) std::rotate(first, most.begin, end);
  }
}

}  // namespace host
