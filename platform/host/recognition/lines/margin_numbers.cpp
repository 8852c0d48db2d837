#include "platform/host/recognition/lines/margin_numbers.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>

#include "platform/interface/hair.h"

namespace host {

std::vector<bool> FindMarginNumbers(const std::vector<LayoutLine>& lines, const std::vector<LineLabel>& labels) {
  constexpr size_t kMost = 200;        // pages with more are no text to read
  constexpr double kFarthestLine = 5;  // of the size of the numbers, which may be small
  std::vector<size_t> numbers;         // from the top
  for (size_t i = 0; i < lines.size(); ++i)
    if (labels[i].IsBareNumber()) numbers.push_back(i);
  std::vector<bool> isInMargin(lines.size());
  if (numbers.size() > kMost) return isInMargin;
  std::ranges::stable_sort(numbers, std::greater(), [&lines](size_t number) { return lines[number].baseline; });
  const auto counts = [&](size_t number, size_t next) {
    const FloatRect& box = lines[number].box;
    const FloatRect& below = lines[next].box;
    return labels[number].IsFollowedBy(labels[next]) && below.top < box.bottom &&
           std::min(std::abs(box.left - below.left), std::abs(box.right - below.right)) < kHair;
  };
  // The numbers in a table of contents end the lines of their column, though the next column begins right behind them.
  const auto endColumn = [&](const std::vector<size_t>& run) {
    const LayoutLine& first = lines[run.front()];
    const auto flush = std::ranges::count_if(lines, [&](const LayoutLine& line) {
      return std::abs(line.box.right - first.box.right) < kHair && line.baseline <= first.baseline &&
             line.baseline >= lines[run.back()].baseline;
    });
    return 2 * flush > 3 * std::ssize(run);
  };
  for (auto first = numbers.begin(); first != numbers.end(); ++first) {
    std::vector<size_t> run = {*first};
    double nearest = std::numeric_limits<double>::max();
    double farthest = 0;
    for (auto next = first + 1; next != numbers.end(); ++next) {
      if (!counts(run.back(), *next)) continue;
      const double step = lines[run.back()].baseline - lines[*next].baseline;
      nearest = std::min(nearest, step);
      farthest = std::max(farthest, step);
      run.push_back(*next);
    }
    const bool mayCountLines = farthest < nearest + kHair && farthest < kFarthestLine * lines[*first].look.size;
    if (run.size() == 1 || mayCountLines || endColumn(run)) continue;
    for (const size_t number : run) isInMargin[number] = true;
  }
  return isInMargin;
}

}  // namespace host
