// JPEG data, by way of libjpeg.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/host/drawing/bitmap.h"

namespace host {

/// Samples of 8 bits, row by row without gaps.
struct JpegSamples {
  int width = 0;
  int height = 0;
  /// 1 gray, 3 red, green and blue, 4 as the file has them.
  int components = 0;
  std::string data;
};

/// `hasPlainColors` tells that three components are red, green and blue unless the file itself says otherwise. False
/// for data that is damaged beyond reading or stands for too large a picture.
bool ReadJpeg(std::string_view jpeg, bool hasPlainColors, JpegSamples* samples);

/// The picture over white, in colours or gray; empty when it cannot be had.
std::string WriteJpeg(const QS_BitmapSource& picture, bool inColor);

}  // namespace host
