// Knows the titles of slides. Several slides may share one, and the steps of a slide always do, so that they return
// like running titles.
#pragma once

#include <map>
#include <set>
#include <string>
#include <tuple>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Whether the page is wider than high, as slides are. Other pages may all begin with a heading, too, or with a running
/// title that changes.
bool IsSlide(const FloatRect& page);

class SlideTitles {
 public:
  /// Takes note of all that stands on one baseline near the upper edge.
  void Add(const FloatRect& page, const LayoutLine& row);

  /// Whether the line is the title of a slide: it stands near the upper edge and out from the text, and other slides
  /// have other words in its place. One that is larger than the text and has the row for itself needs no other slide.
  bool Has(const FloatRect& page, const LayoutLine& line, const TextLook& body) const;

 private:
  /// Size in half points, bold, and how far below the edge of the page.
  using Place = std::tuple<long, bool, long>;
  static Place PlaceOf(const FloatRect& page, const LayoutLine& line);

  std::map<Place, std::set<std::u16string>> rows_;
};

}  // namespace host
