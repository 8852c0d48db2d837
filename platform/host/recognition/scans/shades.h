// A picture in gray, from black (0) to white (255), as recognition looks for lines on it.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "platform/host/drawing/bitmap.h"

namespace host {

class Shades {
 public:
  explicit Shades(const QS_BitmapSource& picture);

  int Width() const { return width_; }
  int Height() const { return height_; }
  const uint8_t* Row(int y) const { return pixels_.data() + size_t(width_) * y; }
  /// The shade at a place beside the picture is that of its edge.
  uint8_t At(double x, double y) const;

  /// Returns the picture with its columns as rows, from the left.
  Shades Turned() const;
  /// Returns for each pixel the lightest shade that lies so near it in its row. Letters vanish in it, and their ground
  /// stays.
  Shades Grounds(int near) const;

 private:
  Shades(int width, int height) : width_(width), height_(height), pixels_(size_t(width) * height) {}

  int width_;
  int height_;
  std::vector<uint8_t> pixels_;
};

}  // namespace host
