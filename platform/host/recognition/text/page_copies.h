// Finds pages that come back later with nearly the same text, as the versions of an exam do. Their headings come back,
// too, in the same places, and are no running titles.
#pragma once

#include <cstddef>
#include <map>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class PageCopies {
 public:
  /// Takes note of the text of the next page, running titles apart.
  void Add(const std::vector<const LayoutLine*>& text);

  /// Whether both pages have most of their lines in common, in whatever order and with whatever numbers.
  bool Are(int page, int other) const { return pages_[page].original == pages_[other].original; }

 private:
  struct Page {
    int original;  // the page itself, unless it is a copy
    std::ptrdiff_t lines;
  };

  std::vector<Page> pages_;
  /// The first page on which each line stands, by the hash of its letters.
  std::map<size_t, int> firstPages_;
};

}  // namespace host
