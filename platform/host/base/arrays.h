// The host's arrays and regions as its own classes see them.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "platform/interface/types.h"

struct QS_PtrArray {
  std::vector<void*> values;
};

struct QS_WordArray {
  std::vector<uint16_t> values;
};

struct QS_IntArray {
  std::vector<int> values;
};

struct QS_WideStringArray {
  std::vector<std::u16string> values;
};

/// Ranges of characters, first and last, by page index.
struct QS_TextRangeSet {
  std::map<int, std::vector<std::pair<int, int>>> ranges;
};

struct QS_DWordArray {
  std::vector<uint32_t> values;
};

/// Rectangles in the order in which they were added, never merged.
struct QS_RectRegion {
  std::vector<FloatRect> rects;
};
