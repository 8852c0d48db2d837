#include "platform/host/application/page_layout.h"

#include <algorithm>
#include <cmath>

#include "platform/host/pdf/document.h"

namespace host {
namespace {

constexpr int kGap = 10;
constexpr FloatRect kLetter{0, 0, 612, 792};
/// A page wider or higher than this is shown in part: pixel positions stay within their type.
constexpr float kLongestSide = 200000;

FloatRect BoxEntry(QPD_Document& document, QPD_Dictionary* page, const char* key) {
  QPD_Object* entry = document.PageEntry(page, key);
  QPD_Array* numbers = entry ? entry->Array() : nullptr;
  if (!numbers || numbers->Count() < 4) return {};
  float side[4];
  for (int i = 0; i < 4; ++i) {
    QPD_Object* number = numbers->Value(i);
    side[i] = number ? static_cast<float>(number->Number()) : 0;
  }
  return {std::min(side[0], side[2]), std::min(side[1], side[3]), std::max(side[0], side[2]),
          std::max(side[1], side[3])};
}

bool IsEmpty(const FloatRect& box) { return !(box.right > box.left && box.top > box.bottom); }

FloatRect VisibleBox(QPD_Document& document, QPD_Dictionary* page) {
  FloatRect media = BoxEntry(document, page, "MediaBox");
  if (IsEmpty(media)) media = kLetter;
  const FloatRect crop = BoxEntry(document, page, "CropBox");
  FloatRect box{std::max(media.left, crop.left), std::max(media.bottom, crop.bottom), std::min(media.right, crop.right),
                std::min(media.top, crop.top)};
  if (IsEmpty(crop) || IsEmpty(box)) box = media;
  box.right = std::min(box.right, box.left + kLongestSide);
  box.top = std::min(box.top, box.bottom + kLongestSide);
  return box;
}

int Rotation(QPD_Document& document, QPD_Dictionary* page) {
  QPD_Object* entry = document.PageEntry(page, "Rotate");
  return entry ? entry->Integer() : 0;
}

/// Page space to the upright page with its upper left corner at (0, 0) and y downwards.
Matrix Upright(const FloatRect& box, int rotation) {
  switch (rotation) {
    case 90:
      return {0, 1, 1, 0, -box.bottom, -box.left};
    case 180:
      return {-1, 0, 0, 1, box.right, -box.bottom};
    case 270:
      return {0, -1, -1, 0, box.top, box.right};
    default:
      return {1, 0, 0, -1, -box.left, box.top};
  }
}

}  // namespace

PageLayout::PageLayout(QPD_Document& document, double scale, int rotation) : scale_(scale) {
  int top = 0;
  const int count = document.PageCount();
  places_.reserve(count);
  for (int i = 0; i < count; ++i) {
    QPD_Dictionary* page = document.Page(i);
    Place place{.box = VisibleBox(document, page), .rotation = 0, .top = top, .width = 0, .height = 0};
    place.rotation = ((Rotation(document, page) % 360 + rotation) % 360 + 360) % 360 / 90 * 90;
    place.width = static_cast<int>(std::ceil((place.box.right - place.box.left) * scale));
    place.height = static_cast<int>(std::ceil((place.box.top - place.box.bottom) * scale));
    if (place.rotation % 180) std::swap(place.width, place.height);
    top += place.height + kGap;
    places_.push_back(place);
  }
}

int PageLayout::PageAt(int y) const {
  const auto below =
      std::upper_bound(places_.begin(), places_.end(), y, [](int y, const Place& place) { return y < place.top; });
  return std::max(0, static_cast<int>(below - places_.begin()) - 1);
}

Matrix PageLayout::ToDevice(int page) const {
  const Place& place = places_[page];
  return Upright(place.box, place.rotation) * Matrix{scale_, 0, 0, scale_, 0, static_cast<double>(place.top)};
}

}  // namespace host
