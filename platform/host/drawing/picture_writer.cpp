/*
 * Collects rows of colours into a picture whose size is fixed when the writer is made. Without a
 * reduction each row goes straight to the picture; otherwise its colours are added up per target
 * pixel, and the means are written as soon as enough rows have come. If the picture cannot be
 * created, rows are ignored.
 */
#include "platform/host/drawing/picture_writer.h"

#include <algorithm>

namespace host {
namespace {

/// The number of rows or pixels that become one. It is the same for all, or thin lines would be uneven.
int Reduced(int length, int enough) {
  // For 5500 and an `enough` of 1000 the divisor is 5 and the result 1100.
  constexpr int kMost = 1 << 11;  // whose sums still fit into their numbers
  return length / std::clamp(length / enough, 1, kMost);
}

}  // namespace

PictureWriter::PictureWriter(const PictureSize& rows, int format, const PictureSize& enough)
    : rows_(rows), picture_(std::make_unique<QS_BitmapSource>()) {
  const int width = Reduced(rows.width, enough.width);
  const int height = Reduced(rows.height, enough.height);
  if (!picture_->Create(width, height, format))
    picture_.reset();
  else if (width < rows.width || height < rows.height)
    sums_.resize(width);
}

void PictureWriter::AddRow(const uint32_t* colors) {
  if (!picture_) return;
  if (sums_.empty()) return picture_->WriteRow(written_++, colors);
  for (int x = 0, pixel = 0; pixel < picture_->width; ++pixel) {
    Sum& sum = sums_[pixel];
    // Ends are computed from the whole width, so no column is lost: 10 columns for 3 pixels end at
    // 3, 6 and 10.
    const auto end = static_cast<int>(int64_t{pixel + 1} * rows_.width / picture_->width);
    sum.count += end - x;
    for (; x < end; ++x) {
      sum.red += colors[x] >> 16 & 0xFF;
      sum.green += colors[x] >> 8 & 0xFF;
      sum.blue += colors[x] & 0xFF;
    }
  }
  // With 10 rows for 3, this holds after rows 4, 7 and 10.
  if (int64_t{++read_} * picture_->height >= int64_t{written_ + 1} * rows_.height) WriteMeans();
}

void PictureWriter::WriteMeans() {
  std::vector<uint32_t> means;
  means.reserve(sums_.size());
  for (const auto& [red, green, blue, count] : sums_)
    means.push_back(0xFF000000 | (red + count / 2) / count << 16 | (green + count / 2) / count << 8 |
                    (blue + count / 2) / count);
  picture_->WriteRow(written_++, means.data());
  std::ranges::fill(sums_, Sum());
}

}  // namespace host
