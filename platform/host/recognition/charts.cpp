#include "platform/host/recognition/charts.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

double Area(const FloatRect& box) { return double(box.right - box.left) * (box.top - box.bottom); }

FloatRect Common(const FloatRect& a, const FloatRect& b) {
  return {std::max(a.left, b.left), std::max(a.bottom, b.bottom), std::min(a.right, b.right), std::min(a.top, b.top)};
}

bool Meet(const FloatRect& a, const FloatRect& b) {
  const FloatRect common = Common(a, b);
  return common.left < common.right && common.bottom < common.top;
}

bool IsCurve(const Drawing& drawing) {
  constexpr float kSmallest = 60;  // signs and arrows are smaller
  const float width = drawing.box.right - drawing.box.left;
  const float height = drawing.box.top - drawing.box.bottom;
  return width > kSmallest && height > 5 && drawing.slanted > 0.4 * width;
}

}  // namespace

std::vector<FloatRect> FindCharts(const PagePieces& page) {
  constexpr float kLabels = 12;
  const double pageArea = Area(page.visible);  // what covers most of it is a background
  std::vector<FloatRect> charts;
  for (const Drawing& drawing : page.drawings) {
    if (!IsCurve(drawing)) continue;
    const FloatRect& box = drawing.box;
    FloatRect chart = {box.left - 2 * kLabels, box.bottom - kLabels, box.right + 2 * kLabels, box.top + kLabels};
    std::erase_if(charts, [&chart](const FloatRect& other) {
      if (!Meet(chart, other)) return false;
      chart = Union(chart, other);
      return true;
    });
    if (Area(chart) < 0.5 * pageArea) charts.push_back(chart);
    constexpr size_t kMost = 50;
    if (charts.size() > kMost) break;
  }
  for (FloatRect& chart : charts) {
    const FloatRect inner = chart;
    for (const FilledBox& ground : page.boxes)
      if (Meet(ground.box, inner) && Area(Common(ground.box, inner)) > 0.6 * Area(inner) &&
          Area(ground.box) < 0.5 * pageArea)
        chart = Union(chart, ground.box);
  }
  return charts;
}

}  // namespace host
