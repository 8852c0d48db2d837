// Images of a PDF file as pictures.
#pragma once

#include <memory>
#include <string_view>

#include "platform/host/drawing/picture_writer.h"

namespace host {

struct DecodedImage {
  /// The picture, gray (kGray8) or coloured (kRgb24). For a stencil (kMask8) it covers what it paints. Null when the
  /// image cannot be decoded.
  std::unique_ptr<QS_BitmapSource> picture;
  /// How far the picture covers what lies below it (kMask8), in a size of its own. Null when it covers it all.
  std::unique_ptr<QS_BitmapSource> mask;
};

/// Decodes an image XObject.
DecodedImage DecodeImage(QPD_Stream* image);
/// Decodes the image of a page object. One that is much larger than `enough` is reduced.
DecodedImage DecodeImage(const QPD_Image& image, QPD_Dictionary* resources, const PictureSize& enough = {});
/// Decodes an image by its dictionary and its data as stored. Colour spaces are looked up in the resources, which may
/// be missing.
DecodedImage DecodeImage(QPD_Dictionary* image, std::string_view data, QPD_Dictionary* resources,
                         const PictureSize& enough = {});

}  // namespace host
