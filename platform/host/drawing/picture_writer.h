// Makes a picture of rows of colours. One that is shown small is reduced as its rows come, so that a scan of a hundred
// million pixels never stands in memory.
#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "platform/host/drawing/bitmap.h"

namespace host {

/// A size in pixels.
struct PictureSize {
  int width = std::numeric_limits<int>::max();
  int height = std::numeric_limits<int>::max();
};

class PictureWriter {
 public:
  /// Takes rows of this size. The picture is reduced as long as it is not smaller than `enough`.
  PictureWriter(const PictureSize& rows, int format, const PictureSize& enough);

  void AddRow(const uint32_t* colors);
  /// The picture, to be taken after the last row. Null when such a picture cannot be had.
  std::unique_ptr<QS_BitmapSource> Take() { return std::move(picture_); }

 private:
  void WriteMeans();

  PictureSize rows_;
  std::unique_ptr<QS_BitmapSource> picture_;
  int read_ = 0;
  int written_ = 0;
  /// The sums for the next row of the picture, of all rows that make it.
  struct Sum {
    uint32_t red = 0;
    uint32_t green = 0;
    uint32_t blue = 0;
    uint32_t count = 0;
  };
  std::vector<Sum> sums_;
};

}  // namespace host
