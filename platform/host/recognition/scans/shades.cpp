#include "platform/host/recognition/scans/shades.h"

#include <algorithm>
#include <cmath>

namespace host {

Shades::Shades(const QS_BitmapSource& picture) : Shades(picture.width, picture.height) {
  std::vector<uint32_t> row(width_);
  auto out = pixels_.begin();
  for (int y = 0; y < height_; ++y) {
    picture.ReadRow(y, row.data());
    // Green looks brightest.
    for (const uint32_t color : row) *out++ = ((color >> 16 & 0xFF) + 2 * (color >> 8 & 0xFF) + (color & 0xFF)) / 4;
  }
}

uint8_t Shades::At(double x, double y) const {
  return Row(
      std::clamp(static_cast<int>(std::lround(y)), 0, height_ - 1))[std::clamp(static_cast<int>(x), 0, width_ - 1)];
}

Shades Shades::Turned() const {
  Shades turned(height_, width_);
  constexpr int kBlock = 32;  // rows at a time, since those of the turned picture lie far apart
  for (int top = 0; top < height_; top += kBlock)
    for (int x = 0; x < width_; ++x)
      for (int y = top; y < std::min(top + kBlock, height_); ++y)
        turned.pixels_[size_t(height_) * x + y] = pixels_[size_t(width_) * y + x];
  return turned;
}

Shades Shades::Grounds(int near) const {
  Shades grounds(width_, height_);
  // Each row is cut into blocks as long as the stretch near a pixel. The lightest shade from the start of a block up to
  // each pixel, and that from there to its end, tell together the lightest one of any stretch.
  const int block = 2 * near + 1;
  std::vector<uint8_t> upTo(width_);
  std::vector<uint8_t> from(width_);
  for (int y = 0; y < height_; ++y) {
    const uint8_t* row = Row(y);
    for (int x = 0; x < width_; ++x) upTo[x] = x % block == 0 ? row[x] : std::max(row[x], upTo[x - 1]);
    for (int x = width_; x-- > 0;)
      from[x] = x + 1 == width_ || (x + 1) % block == 0 ? row[x] : std::max(row[x], from[x + 1]);
    uint8_t* out = grounds.pixels_.data() + size_t(width_) * y;
    for (int x = 0; x < width_; ++x)
      out[x] = std::max(from[std::max(x - near, 0)], upTo[std::min(x + near, width_ - 1)]);
  }
  return grounds;
}

}  // namespace host
