#include "platform/host/recognition/scans/seen_pictures.h"

#include <algorithm>
#include <cmath>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/drawing/image_decoder.h"

namespace host {

namespace {

SeenPicture LookAt(const ImageObject& image, const Matrix& placement, bool withLines) {
  constexpr double kSpot = 4;  // in points
  constexpr double kMostSpots = 300;
  constexpr double kFinest = 96.0 / 72;  // pixels for a point: a hairline still shows
  SeenPicture seen;
  if (!placement.IsInvertible()) return seen;
  const double width = std::hypot(placement.a, placement.b);
  const double height = std::hypot(placement.c, placement.d);
  const auto fineness = [](double length) { return static_cast<int>(std::clamp(kFinest * length, 1.0, 1e6)); };
  const DecodedImage decoded =
      DecodeImage(*image.Image(), image.holder->Resources(), {fineness(width), fineness(height)});
  if (!decoded.picture) return seen;
  const QS_BitmapSource& picture = *decoded.picture;
  const auto count = [=](double length, int pixels) {
    return static_cast<int>(std::clamp(length / kSpot, 1.0, std::min<double>(pixels, kMostSpots)));
  };
  seen.spots = Scale(picture, count(width, picture.width), count(height, picture.height));
  if (withLines) seen.lines.emplace(picture, picture.width / width);
  return seen;
}

}  // namespace

const SeenPicture& SeenPictures::Get(const ImageObject& image, const Matrix& placement, bool withLines) {
  const auto [place, isNew] = pictures_.try_emplace(image.Stream());
  SeenPicture& seen = place->second;
  // An image that is written into the content has no name to find it by.
  const bool isKnown = !isNew && image.Stream() && (seen.lines || !withLines || seen.spots.IsEmpty());
  if (!isKnown) seen = LookAt(image, placement, withLines);
  return seen;
}

void SeenPictures::ObjectChanged(QPD_Object* object) {
  for (; object; object = object->container) pictures_.erase(object);
}

}  // namespace host
