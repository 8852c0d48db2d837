/*
 * Stacks the visible boxes of the pages from top to bottom with a gap after each, their scaled
 * sizes rounded up to whole pixels. The constructor works out the places once; PageAt and ToDevice
 * only read them.
 */
#include "platform/host/application/page_layout.h"

#include <algorithm>
#include <cmath>

#include "platform/host/content/page_geometry.h"
#include "platform/host/pdf/document.h"

namespace host {
namespace {

constexpr int kGap = 10;
/// The greatest distance of a page from the top, whatever sizes a file makes up.
constexpr int kLowestTop = 1 << 30;

}  // namespace

PageLayout::PageLayout(QPD_Document& document, double scale, int rotation) : scale_(scale) {
  int top = 0;
  const int count = document.PageCount();
  places_.reserve(count);
  for (int i = 0; i < count; ++i) {
    QPD_Dictionary* page = document.Page(i);
    Place place{.box = VisibleBox(document, page), .rotation = 0, .top = top, .width = 0, .height = 0};
    // Brings the sum into 0 to 270 and down to a quarter turn: -90 gives 270, 450 gives 90 and 100
    // gives 90.
    place.rotation = ((PageRotation(document, page) + rotation) % 360 + 360) % 360 / 90 * 90;
    place.width = static_cast<int>(std::ceil((place.box.right - place.box.left) * scale));
    place.height = static_cast<int>(std::ceil((place.box.top - place.box.bottom) * scale));
    if (place.rotation % 180) std::swap(place.width, place.height);
    top = std::min(top + place.height + kGap, kLowestTop);
    places_.push_back(place);
  }
}

int PageLayout::PageAt(int y) const {
  // Finds the first page that starts below y. With tops 0 and 110, y = 105 gives page 0.
  const auto below =
      std::upper_bound(places_.begin(), places_.end(), y, [](int y, const Place& place) { return y < place.top; });
  return std::max(0, static_cast<int>(below - places_.begin()) - 1);
}

Matrix PageLayout::ToDevice(int page) const {
  const Place& place = places_[page];
  return UprightMatrix(place.box, place.rotation) * Matrix{scale_, 0, 0, scale_, 0, static_cast<double>(place.top)};
}

}  // namespace host
