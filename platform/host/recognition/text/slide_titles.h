// The titles of slides. Several slides may share one, and the steps of a slide always do, so that they return like
// running titles.
#pragma once

#include <map>
#include <set>
#include <string>
#include <tuple>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Pages that are no slides may all begin with a heading too, or with a running title that changes.
bool IsSlide(const FloatRect& page);

class SlideTitles {
 public:
  /// Takes note of all that stands on one baseline near the upper edge.
  void Add(const FloatRect& page, const LayoutLine& row);

  /// True for a line near the upper edge that stands out from the text, and in whose place other slides have other
  /// words. One that is larger than the text and has the row for itself needs no other slide.
  bool Has(const FloatRect& page, const LayoutLine& line, const TextLook& body) const;

 private:
  /// Size in half points, bold, and how far below the edge of the page.
  using Place = std::tuple<long, bool, long>;
  static Place PlaceOf(const FloatRect& page, const LayoutLine& line);

  std::map<Place, std::set<std::u16string>> rows_;
};

}  // namespace host
