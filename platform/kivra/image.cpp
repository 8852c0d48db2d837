#include "platform/kivra/image.h"

namespace Kivra {

Image::Image(const void* bitmap, int bitmapWidth, int bitmapHeight) {
  if (!bitmap || bitmapWidth < 1 || bitmapHeight < 1) return;
  width = bitmapWidth;
  height = bitmapHeight;
  const auto* first = static_cast<const uint8_t*>(bitmap);
  pixels.assign(first, first + size_t{4} * width * height);
}

}  // namespace Kivra
