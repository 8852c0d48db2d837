/*
 * Holds a width and a height and combines them component by component, without checking their
 * sign. Scaling goes through double and ToPixels, which brings each result back into the range of
 * int32_t.
 */
#include "platform/kivra/values/size.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Kivra {
namespace {

// The limits are applied before the cast, because casting a NaN or a number out of range is
// undefined. Both limits fit exactly in a double.
int32_t ToPixels(double value) {
  constexpr double kLowest = std::numeric_limits<int32_t>::min();
  constexpr double kHighest = std::numeric_limits<int32_t>::max();
  return std::isnan(value) ? 0 : static_cast<int32_t>(std::clamp(std::round(value), kLowest, kHighest));
}

}  // namespace

Size::Size() : Size(0, 0) {}
Size::Size(int32_t width, int32_t height) : width_(width), height_(height) {}
Size::Size(const SIZE& size) : Size(size.cx, size.cy) {}

int32_t Size::Width() const { return width_; }
int32_t Size::Height() const { return height_; }
void Size::SetWidth(int32_t width) { width_ = width; }
void Size::SetHeight(int32_t height) { height_ = height; }

// The components are chosen separately, so 10 by 40 and 20 by 30 give 20 by 40, which is neither
// of the two.
Size Size::GetInflated(const Size& other) const {
  return Size(std::max(width_, other.width_), std::max(height_, other.height_));
}

Size Size::GetDeflated(const Size& other) const {
  return Size(std::min(width_, other.width_), std::min(height_, other.height_));
}

Size& Size::operator+=(const Size& other) {
  width_ += other.width_;
  height_ += other.height_;
  return *this;
}

bool Size::operator==(const Size& other) const { return width_ == other.width_ && height_ == other.height_; }
bool Size::operator!=(const Size& other) const { return !(*this == other); }

// 5 by 3 times 1.5 is 7.5 by 4.5, which becomes 8 by 5.
Size operator*(const Size& size, double factor) {
  return Size(ToPixels(size.Width() * factor), ToPixels(size.Height() * factor));
}

Size operator/(const Size& size, double divisor) {
  return Size(ToPixels(size.Width() / divisor), ToPixels(size.Height() / divisor));
}

}  // namespace Kivra
