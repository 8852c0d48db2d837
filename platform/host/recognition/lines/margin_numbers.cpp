#include "platform/host/recognition/lines/margin_numbers.h"

#include <algorithm>
#include <cmath>

namespace host {

std::vector<bool> FindMarginNumbers(const std::vector<LayoutLine>& lines, const std::vector<LineLabel>& labels) {
  constexpr double kHair = 1;
  const auto isNext = [&](size_t next) {
    const FloatRect& last = lines[next - 1].box;
    const FloatRect& box = lines[next].box;
    return labels[next].IsBareNumber() && labels[next - 1].IsFollowedBy(labels[next]) && box.top < last.bottom &&
           std::min(std::abs(box.left - last.left), std::abs(box.right - last.right)) < kHair;
  };
  std::vector<bool> isNumber(lines.size());
  for (size_t first = 0, end; first < lines.size(); first = end) {
    double nearest = 0;
    double farthest = 0;
    for (end = first + 1; end < lines.size() && isNext(end); ++end) {
      const double step = lines[end - 1].baseline - lines[end].baseline;
      nearest = end == first + 1 ? step : std::min(nearest, step);
      farthest = std::max(farthest, step);
    }
    if (farthest > nearest + kHair) std::fill(isNumber.begin() + first, isNumber.begin() + end, true);
  }
  return isNumber;
}

}  // namespace host
