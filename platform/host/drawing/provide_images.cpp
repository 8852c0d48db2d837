/*
 * Decodes an image in one operation and hands out its picture and its mask in two others. Between
 * these calls the result waits in a single slot shared by all callers, so both parts must be
 * fetched before another image is loaded.
 */
#include "platform/host/content/image.h"
#include "platform/host/drawing/image_decoder.h"
#include "platform/host/drawing/provide.h"
#include "platform/host/pdf/object.h"
#include "platform/interface/image.h"

namespace host {
namespace {

/// The image that was decoded last, until it is fetched.
struct Loaded {
  QPD_Image* image = nullptr;
  DecodedImage decoded;
};

Loaded& LastLoaded() {
  static Loaded loaded;
  return loaded;
}

QS_BitmapSource* Fetch(QPD_Image* image, std::unique_ptr<QS_BitmapSource> DecodedImage::*part) {
  Loaded& loaded = LastLoaded();
  // The caller becomes the owner. The slot keeps null for that part, so a second fetch of it gives
  // null, while the other part can still be fetched.
  return image && loaded.image == image ? (loaded.decoded.*part).release() : nullptr;
}

}  // namespace

void ProvideImages(FunctionTables& tables) {
  tables.Provide(PDFImageLoadBitmap, [](QPD_Image* image, int, QPD_Dictionary* resources, int, int, int) -> int {
    Loaded& loaded = LastLoaded();
    loaded = {};  // two large scans need not stand side by side
    loaded = {image, DecodeImage(*image, resources)};
    return loaded.decoded.picture != nullptr;
  });
  tables.Provide(PDFImageGetBitmap, [](QPD_Image* image) { return Fetch(image, &DecodedImage::picture); });
  tables.Provide(PDFImageGetMask, [](QPD_Image* image) { return Fetch(image, &DecodedImage::mask); });
}

}  // namespace host
