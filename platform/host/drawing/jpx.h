// JPEG 2000 data, by way of OpenJPEG.
#pragma once

#include <string_view>

#include "platform/host/drawing/samples.h"

namespace host {

/// Reads samples as 8 bits, whatever the file has, and colours as red, green and blue. Transparency is left out. False
/// for data that is damaged beyond reading or stands for too large a picture.
bool ReadJpx(std::string_view jpx, Samples* samples);

}  // namespace host
