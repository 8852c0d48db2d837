// JPEG data, by way of libjpeg.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/samples.h"

namespace host {

/// Reads samples. With `hasPlainColors` three components are red, green and blue unless the file itself says otherwise.
/// False for data that is damaged beyond reading or stands for too large a picture.
bool ReadJpeg(std::string_view jpeg, bool hasPlainColors, Samples* samples);

/// Writes the picture over white, in colours or gray. Empty when that is not possible.
std::string WriteJpeg(const QS_BitmapSource& picture, bool inColor);

/// Writes samples of 8 bits: gray, RGB or CMYK. Empty when that is not possible.
std::string WriteJpeg(const Samples& samples);

}  // namespace host
