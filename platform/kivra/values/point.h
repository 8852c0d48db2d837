// A point in device pixels.
#pragma once

#include <cstdint>

namespace Kivra {

struct Point {
  int32_t x = 0;
  int32_t y = 0;

  bool operator==(const Point&) const = default;
};

}  // namespace Kivra
