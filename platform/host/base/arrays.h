// The host's arrays and regions as its own classes see them.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/interface/types.h"

struct QS_DWordArray {
  std::vector<uint32_t> values;
};

/// Rectangles in the order in which they were added, never merged.
struct QS_RectRegion {
  std::vector<FloatRect> rects;
};
