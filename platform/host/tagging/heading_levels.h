// Gives the headings of a document, in their order, levels that begin with 1 and skip none.
#pragma once

#include <algorithm>
#include <vector>

namespace host {

class HeadingLevels {
 public:
  /// The level of the next heading. Its `rank` tells how it stands to the others: a higher one is further down.
  int Next(int rank) {
    constexpr int kDeepest = 6;
    while (!above_.empty() && above_.back() >= rank) above_.pop_back();
    above_.push_back(rank);
    return std::min(static_cast<int>(above_.size()), kDeepest);
  }

 private:
  std::vector<int> above_;
};

}  // namespace host
