// Width and height in device pixels.
#pragma once

#include "platform/kivra/values/api.h"
#include "platform/windows/types.h"

namespace Kivra {

class KIVRA_API Size {
 public:
  Size();
  Size(int32_t width, int32_t height);
  explicit Size(const SIZE& size);

  int32_t Width() const;
  int32_t Height() const;
  void SetWidth(int32_t width);
  void SetHeight(int32_t height);

  /// The larger width and the larger height of the two.
  Size GetInflated(const Size& other) const;
  /// The smaller width and the smaller height of the two.
  Size GetDeflated(const Size& other) const;

  Size& operator+=(const Size& other);
  bool operator==(const Size& other) const;
  bool operator!=(const Size& other) const;

 private:
  int32_t width_;
  int32_t height_;
};

// Rounds to the nearest pixel, and halves away from zero.
KIVRA_API Size operator*(const Size& size, double factor);
KIVRA_API Size operator/(const Size& size, double divisor);

}  // namespace Kivra
