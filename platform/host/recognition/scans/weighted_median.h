// The value in the middle, where some values count more than others.
#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace host {

/// Values, each with its weight.
using Weighted = std::vector<std::pair<double, double>>;

/// Returns 0 if there are no values.
inline double Median(Weighted weighted) {
  std::ranges::sort(weighted);
  double whole = 0;
  for (const auto& [value, weight] : weighted) whole += weight;
  double sum = 0;
  for (const auto& [value, weight] : weighted)
    if ((sum += weight) >= whole / 2) return value;
  return 0;
}

}  // namespace host
