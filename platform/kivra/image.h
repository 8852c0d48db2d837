// A picture on a control: a copy of the platform bitmap that it was made from.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "platform/kivra/values/api.h"

namespace Kivra {

struct KIVRA_API Image {
  /// Makes an image without a picture.
  Image() = default;
  /// Copies the pixels, four bytes each, row by row. Null gives an image without a picture.
  Image(const void* bitmap, int width, int height);

  bool IsEmpty() const { return pixels.empty(); }
  bool operator==(const Image&) const = default;

  int width = 0;
  int height = 0;
  std::vector<uint8_t> pixels;
};

}  // namespace Kivra
