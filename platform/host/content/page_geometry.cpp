#include "platform/host/content/page_geometry.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/pdf/document.h"

namespace host {
namespace {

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
  return Ordered({side[0], side[1], side[2], side[3]});
}

}  // namespace

FloatRect VisibleBox(QPD_Document& document, QPD_Dictionary* page) {
  FloatRect media = BoxEntry(document, page, "MediaBox");
  if (!HasArea(media)) media = kLetter;
  const FloatRect crop = BoxEntry(document, page, "CropBox");
  FloatRect box = Common(media, crop);
  if (!HasArea(crop) || !HasArea(box)) box = media;
  box.right = std::min(box.right, box.left + kLongestSide);
  box.top = std::min(box.top, box.bottom + kLongestSide);
  return box;
}

int PageRotation(QPD_Document& document, QPD_Dictionary* page) {
  QPD_Object* entry = document.PageEntry(page, "Rotate");
  const int rotation = entry ? entry->Integer() : 0;
  return (rotation % 360 + 360) % 360 / 90 * 90;
}

Matrix UprightMatrix(const FloatRect& box, int rotation) {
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

}  // namespace host
