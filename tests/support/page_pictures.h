// Pictures of pages, small enough to be drawn after each of many edits.
#pragma once

#include <cstdint>
#include <cstdlib>
#include <vector>

#include "tests/platform/host/drawing/pictures.h"

namespace test {

inline std::vector<uint32_t> DrawSmall(QPD_Document* document, int page) {
  constexpr int kSize = 300;
  const QS_Bitmap picture = DrawPage(document, page, kSize, kSize);
  std::vector<uint32_t> pixels(kSize * kSize);
  for (int y = 0; y < kSize; ++y) picture.ReadRow(y, &pixels[y * kSize]);
  return pixels;
}

/// Pixels in which anybody would see a difference.
inline int CountDifferences(const std::vector<uint32_t>& a, const std::vector<uint32_t>& b) {
  constexpr int kVisible = 24;
  int count = 0;
  for (size_t i = 0; i < a.size(); ++i) {
    bool differs = false;
    for (int shift = 0; shift < 24; shift += 8)
      differs |= std::abs(int(a[i] >> shift & 0xFF) - int(b[i] >> shift & 0xFF)) > kVisible;
    count += differs;
  }
  return count;
}

}  // namespace test
