// JPEG data, by way of libjpeg.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/samples.h"

namespace host {

/// `hasPlainColors` tells that three components are red, green and blue unless the file itself says otherwise. False
/// for data that is damaged beyond reading or stands for too large a picture.
bool ReadJpeg(std::string_view jpeg, bool hasPlainColors, Samples* samples);

/// The picture over white, in colours or gray; empty when it cannot be had.
std::string WriteJpeg(const QS_BitmapSource& picture, bool inColor);

}  // namespace host
