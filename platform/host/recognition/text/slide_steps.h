// Finds pages that show one slide step by step: each repeats the text of the one before, and mostly adds to it.
#pragma once

#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class SlideSteps {
 public:
  /// Takes note of the text of the next page, running titles apart.
  void Add(const std::vector<const LayoutLine*>& text);

  int Pages() const { return static_cast<int>(slides_.size()); }
  /// Returns the number of the slide that the page shows. All steps of a slide have the same.
  int SlideOf(int page) const { return slides_[page]; }

 private:
  /// The words of a line, and where it stands.
  using Placed = std::tuple<std::u16string, long, long>;

  std::set<Placed> last_;
  std::vector<int> slides_;
};

}  // namespace host
