// Finds what returns at the upper and lower edges of the pages: running titles, page numbers.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/host/recognition/layout_line.h"

namespace host {

class RunningTitles {
 public:
  /// Takes note of a page; `visible` is what is seen of it.
  void Add(int page, const std::vector<LayoutLine>& lines, const FloatRect& visible);

  /// Takes them out of the lines of a page. Call it when all pages are added.
  std::vector<LayoutLine> Take(int page, const FloatRect& visible, std::vector<LayoutLine>* lines) const;

 private:
  struct Place {
    int page;
    /// From the edge of the page, which is the upper one for positive values.
    double distance;
    /// The first number in the text; -1 without one.
    int number;
  };

  /// True for a line that other pages have in the same place.
  bool Returns(int page, const LayoutLine& line, const FloatRect& visible) const;
  static bool IsNearEdge(const LayoutLine& line, const FloatRect& visible, double* distance);

  /// By the text, with digits taken as equal.
  std::map<std::u16string, std::vector<Place>> places_;
  int pages_ = 0;
};

}  // namespace host
