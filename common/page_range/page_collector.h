// Collects the pages that a text names.
#pragma once

#include <unordered_set>
#include <vector>

namespace accessibility_plugin {

/// Adds pages to a list, each once, in the order in which they are named. Pages are indices.
class PageCollector {
 public:
  explicit PageCollector(std::vector<int>& pages) : pages_(pages), known_(pages.begin(), pages.end()) {}

  /// Adds all pages from `first` to `last`; nothing when `last` is lower.
  void Add(int first, int last) {
    for (int page = first; page <= last; ++page) {
      if (known_.insert(page).second) pages_.push_back(page);
    }
  }

 private:
  std::vector<int>& pages_;
  std::unordered_set<int> known_;
};

}  // namespace accessibility_plugin
