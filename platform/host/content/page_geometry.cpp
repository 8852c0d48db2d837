/*
 * Works out the visible box of a page, its rotation in quarter turns and the matrix that turns it
 * upright, from entries that may be absent or out of range.
 */
#include "platform/host/content/page_geometry.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/number_array.h"

namespace host {
namespace {

constexpr FloatRect kLetter{0, 0, 612, 792};

/// Cuts a side that is too long. The part around the origin stays if the side runs through there, since writers begin
/// there.
void Shorten(float* from, float* to) {
  // From 0 to 500000 becomes 0 to 200000; from -300000 to 300000 becomes -100000 to 100000.
  if (*to - *from <= kLongestSide) return;
  *from = std::clamp(-kLongestSide / 2, *from, *to - kLongestSide);
  *to = *from + kLongestSide;
}

FloatRect BoxEntry(QPD_Document& document, QPD_Dictionary* page, const char* key) {
  QPD_Object* entry = document.PageEntry(page, key);
  QPD_Array* numbers = entry ? entry->Array() : nullptr;
  return numbers ? Ordered(ReadBox(*numbers)) : FloatRect();
}

}  // namespace

FloatRect VisibleBox(QPD_Document& document, QPD_Dictionary* page) {
  FloatRect media = BoxEntry(document, page, "MediaBox");
  if (!HasArea(media)) media = kLetter;
  const FloatRect crop = BoxEntry(document, page, "CropBox");
  FloatRect box = Common(media, crop);
  // A crop box that is empty or lies outside the media box is ignored.
  if (!HasArea(crop) || !HasArea(box)) box = media;
  Shorten(&box.left, &box.right);
  Shorten(&box.bottom, &box.top);
  return box;
}

int PageRotation(QPD_Document& document, QPD_Dictionary* page) {
  QPD_Object* entry = document.PageEntry(page, "Rotate");
  const int rotation = entry ? entry->Integer() : 0;
  // Brings negative angles into range and rounds down to a quarter turn: -90 gives 270, and 100
  // gives 90.
  return (rotation % 360 + 360) % 360 / 90 * 90;
}

Matrix UprightMatrix(const FloatRect& box, int rotation) {
  switch (rotation) {
    case 90:
      // Swaps x and y, so the lower left corner of the box lands at (0, 0).
      return {0, 1, 1, 0, -box.bottom, -box.left};
    case 180:
      return {-1, 0, 0, 1, box.right, -box.bottom};
    case 270:
      return {0, -1, -1, 0, box.top, box.right};
    default:
      return {1, 0, 0, -1, -box.left, box.top};
  }
}

}  // namespace host
