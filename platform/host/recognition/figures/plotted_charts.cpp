#include "platform/host/recognition/figures/plotted_charts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/bars.h"
#include "platform/host/recognition/figures/chart_axes.h"
#include "platform/host/recognition/figures/legends.h"
#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/words/joined_words.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

struct Plot {
  FloatRect box;
  /// The size and the typeface of the numbers.
  double size;
  size_t face;
  bool isSaid = false;
};

template <typename Visit>
void ForAllGraphics(const PagePieces& page, Visit visit) {
  for (const Rule& rule : page.rules) visit(rule.Box());
  for (const FilledBox& filled : page.boxes) visit(filled.box);
  for (const Drawing& drawing : page.drawings) visit(drawing.box);
}

/// Returns the box of what is drawn at the ticks: the frame, the ground, bars. Shapes that only touch the end of the
/// axis don't count, nor does the ground of running text.
FloatRect PlotAt(const PagePieces& page, const std::vector<FloatRect>& sentences, const ChartAxis& axis) {
  constexpr float kNear = 2;
  constexpr float kBeyond = 0.3F;   // of the axis
  constexpr float kWidest = 0.95F;  // of the page
  const FloatRect& ticks = axis.ticks;
  const auto from = [&](const FloatRect& box) { return axis.isUpright ? box.bottom : box.left; };
  const auto to = [&](const FloatRect& box) { return axis.isUpright ? box.top : box.right; };
  const float beyond = kBeyond * (to(ticks) - from(ticks));
  const auto isBeside = [&](const FloatRect& box) {
    const float middle = (from(box) + to(box)) / 2;
    return middle > from(ticks) - kNear && middle < to(ticks) + kNear && from(box) > from(ticks) - beyond &&
           to(box) < to(ticks) + beyond && Gap(box, ticks) < kNear;
  };
  const auto isGroundOfText = [&](const FloatRect& box) {
    return std::ranges::any_of(sentences, [&](const FloatRect& sentence) { return HoldsCenter(box, sentence); });
  };
  FloatRect plot = ticks;
  ForAllGraphics(page, [&](const FloatRect& box) {
    if (Overhang(box, plot) > 0 && isBeside(box) &&
        box.right - box.left < kWidest * (page.sheet.right - page.sheet.left) && !isGroundOfText(box))
      plot = Union(plot, box);
  });
  return plot;
}

/// Finds the labels of one plot. Most programs paint the labels of a chart one after the other, so a label tells the
/// next one.
class PlotLabelFinder {
 public:
  PlotLabelFinder(const PagePieces& page, const std::vector<JoinedWords>& words, const Plot& plot)
      : page_(page), words_(words), plot_(plot), box_(plot.box), isLabel_(words.size()) {
    std::ranges::copy_if(words, std::back_inserter(texts_), HasLetter, &JoinedWords::text);
  }

  /// Returns the box around the plot and its labels. `known` is a box that belongs to the chart, too.
  FloatRect Find(const FloatRect& known) {
    box_ = Union(box_, known);
    for (bool isFound = true; isFound;) {
      isFound = false;
      for (size_t i = 0; i < words_.size(); ++i) {
        if (isLabel_[i] || !IsLabel(i)) continue;
        isLabel_[i] = isFound = true;
        box_ = Union(box_, words_[i].box);
      }
    }
    return box_;
  }
  /// Returns the first text in the box, or -1 where the names and numbers are heard in place of the chart.
  int FirstTextIn(const FloatRect& box) const {
    if (plot_.isSaid) return -1;
    const auto isInside = [&](const TextPiece& text) { return HoldsCenter(box, text.box); };
    return static_cast<int>(std::ranges::find_if(page_.texts, isInside) - page_.texts.begin());
  }

 private:
  bool IsLabel(size_t i) const {
    constexpr double kNear = 1.3;  // of the size
    constexpr double kLargest = 1.5;
    const JoinedWords& words = words_[i];
    if (HoldsCenter(box_, words.box)) return true;
    const bool isBehindLabel = i > 0 && IsLabelBeside(i, i - 1);
    const bool isBeforeLabel = i + 1 < words_.size() && IsLabelBeside(i, i + 1);
    const bool isTooLarge = words.first->size > kLargest * plot_.size && !(isBehindLabel && isBeforeLabel);
    if (Gap(box_, words.box) > kNear * plot_.size || isTooLarge || NamesObject(words.text)) return false;
    if (words.first->turn != 0) return IsTitleOfAxis(words.box);
    const bool isNumber = !HasLetter(words.text) && !IsNumberOfLine(words, texts_);
    return (isBehindLabel || isBeforeLabel) && (isNumber || HasKey(page_, words) || IsBelowOrAbove(i));
  }

  bool IsLabelBeside(size_t i, size_t other) const {
    return isLabel_[other] && AreInOneFrame(words_[i], words_[other], plot_.box);
  }

  bool IsTitleOfAxis(const FloatRect& turned) const {
    const float beyond = 0.2F * (plot_.box.top - plot_.box.bottom);
    return turned.bottom > plot_.box.bottom - beyond && turned.top < plot_.box.top + beyond;
  }

  /// Whether the words stand below or above the plot like the name of an axis, at its middle, or like the names of
  /// bars, beside each other.
  bool IsBelowOrAbove(size_t i) const {
    constexpr float kWidest = 0.6F;  // of the plot
    const FloatRect& box = words_[i].box;
    const float middle = (box.left + box.right) / 2;
    const auto isBeside = [&](size_t other) {
      return other < words_.size() &&
             std::abs(words_[other].first->baseline - words_[i].first->baseline) < plot_.size / 2;
    };
    return words_[i].first->face == plot_.face && middle > box_.left && middle < box_.right &&
           box.right - box.left < kWidest * (plot_.box.right - plot_.box.left) &&
           (std::abs(middle - (plot_.box.left + plot_.box.right) / 2) < plot_.size || isBeside(i - 1) ||
            isBeside(i + 1));
  }

  const PagePieces& page_;
  const std::vector<JoinedWords>& words_;
  std::vector<JoinedWords> texts_;
  const Plot& plot_;
  FloatRect box_;
  std::vector<bool> isLabel_;
};

}  // namespace

std::vector<Chart> FindPlottedCharts(const PagePieces& page) {
  constexpr int kMostSentences = 2;
  // Both are parts of the letter size.
  constexpr double kBlank = 0.6;
  constexpr double kOneRow = 0.5;
  std::vector<ChartAxis> axes = FindAxes(page);
  std::erase_if(axes, [all = axes](const ChartAxis& axis) {
    const auto runsAcross = [&](const ChartAxis& other) {
      return other.isUpright != axis.isUpright && Gap(other.ticks, axis.ticks) < 0;
    };
    return axis.isShifted && std::ranges::none_of(all, runsAcross);
  });
  const std::vector<JoinedWords> words = JoinWords(page.texts, kBlank, kOneRow);
  const std::vector<Bars> bars = FindBars(page, words);
  if (axes.empty() && bars.empty()) return {};
  std::vector<FloatRect> sentences;
  for (const JoinedWords& one : words)
    if (IsSentence(one)) sentences.push_back(one.box);

  std::vector<Plot> plots;
  const auto add = [&plots](Plot plot) {
    std::erase_if(plots, [&](const Plot& other) {
      if (Gap(plot.box, other.box) > plot.size) return false;
      plot.box = Union(plot.box, other.box);
      plot.isSaid &= other.isSaid;
      return true;
    });
    plots.push_back(plot);
  };
  for (const Bars& one : bars) add({one.box, one.size, one.face, one.areSaid});
  for (const ChartAxis& axis : axes) add({Union(axis.numbers, PlotAt(page, sentences, axis)), axis.size, axis.face});
  std::vector<PlotLabelFinder> labels;
  std::vector<FloatRect> boxes;
  for (const Plot& plot : plots) {
    PlotLabelFinder finder(page, words, plot);
    const FloatRect box = finder.Find(plot.box);
    const auto isInside = [&](const FloatRect& sentence) { return HoldsCenter(box, sentence); };
    if (std::ranges::count_if(sentences, isInside) > kMostSentences) continue;
    labels.push_back(std::move(finder));
    boxes.push_back(box);
  }
  AddLegends(page, words, &boxes);
  std::vector<Chart> charts;
  for (size_t i = 0; i < boxes.size(); ++i) {
    const FloatRect box = labels[i].Find(boxes[i]);
    charts.push_back({box, labels[i].FirstTextIn(box)});
  }
  return charts;
}

}  // namespace host
