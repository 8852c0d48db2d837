#include "platform/host/recognition/figures/charts.h"

#include <algorithm>
#include <iterator>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/figures/plotted_charts.h"
#include "platform/host/recognition/figures/scores.h"

namespace host {

namespace {

bool IsCurve(const Drawing& drawing) {
  constexpr float kSmallest = 60;  // signs and arrows are smaller
  const float width = drawing.box.right - drawing.box.left;
  const float height = drawing.box.top - drawing.box.bottom;
  return !drawing.isArrow && width > kSmallest && height > 5 && drawing.slanted > 0.4 * width;
}

/// Whether the curve stands between words or numbers and is about as high as they are. It is then read in their line
/// and has no labels. A straight line doesn't count: it may lead from one label to the next.
bool IsInLineOfText(const PagePieces& page, const Drawing& drawing) {
  constexpr double kHighest = 2;  // of the size
  const FloatRect& curve = drawing.box;
  return !RunsAslant(drawing) && std::ranges::any_of(page.texts, [&curve](const TextPiece& piece) {
    return piece.IsRunning() && piece.Middle() > curve.bottom && piece.Middle() < curve.top &&
           curve.top - curve.bottom < kHighest * piece.size;
  });
}

/// Returns the boxes of all curves, with the lines and grounds around them and room for the labels beside the axes.
std::vector<FloatRect> FindCurves(const PagePieces& page) {
  const double pageArea = Area(page.visible);  // what covers most of it is a background
  std::vector<FloatRect> charts;
  for (const Drawing& drawing : page.drawings) {
    constexpr size_t kMost = 50;
    if (!IsCurve(drawing) || Area(drawing.box) > 0.5 * pageArea || charts.size() >= kMost ||
        IsInLineOfText(page, drawing))
      continue;
    FloatRect chart = drawing.box;
    std::erase_if(charts, [&chart](const FloatRect& other) {
      if (Gap(chart, other) >= 0) return false;
      chart = Union(chart, other);
      return true;
    });
    charts.push_back(chart);
  }
  for (FloatRect& chart : charts) {
    const FloatRect curves = chart;
    // The chart takes in the lines that values are read off, the labels beside them, and the ground.
    for (const Rule& rule : page.rules) {
      constexpr double kNear = 30;
      const bool isAxis = rule.position > curves.bottom - kNear && rule.position < curves.top + kNear &&
                          rule.from > curves.left - kNear && rule.to < curves.right + kNear;
      if (rule.isHorizontal && isAxis && rule.to - rule.from > 0.8 * (curves.right - curves.left))
        chart = Union(chart, {float(rule.from), float(rule.position), float(rule.to), float(rule.position)});
    }
    constexpr float kLabels = 12;
    chart = {chart.left - 2 * kLabels, chart.bottom - kLabels, chart.right + 2 * kLabels, chart.top + kLabels};
    for (const FilledBox& ground : page.boxes)
      // A curve runs over most of the ground that is drawn for it.
      if (Area(Common(ground.box, curves)) > 0.6 * Area(curves) && Gap(ground.box, curves) < 0 &&
          Area(ground.box) < 0.5 * pageArea && curves.right - curves.left > 0.5 * (ground.box.right - ground.box.left))
        chart = Union(chart, ground.box);
  }
  return charts;
}

}  // namespace

std::vector<Chart> FindCharts(const PagePieces& page) {
  std::vector<Chart> charts = FindPlottedCharts(page);
  std::ranges::move(FindScores(page), std::back_inserter(charts));
  for (const FloatRect& curve : FindCurves(page)) charts.push_back({curve});
  return charts;
}

}  // namespace host
