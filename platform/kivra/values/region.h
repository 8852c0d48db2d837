// An area of any shape in device pixels. Owns its platform region.
#pragma once

#include "platform/kivra/values/api.h"
#include "platform/kivra/values/rect.h"
#include "platform/windows/types.h"

namespace Kivra {

enum class RegionType { kRectangle = 0, kEllipse = 1 };

class KIVRA_API Region {
 public:
  Region();
  /// Makes a copy of the platform region, which stays the caller's.
  explicit Region(HRGN region);
  /// Makes a region of that type. Any other number than those of RegionType gives a region without a handle, which
  /// equals nothing.
  explicit Region(const Rect& rect, RegionType type = RegionType::kRectangle);
  Region(int32_t x, int32_t y, int32_t width, int32_t height, RegionType type = RegionType::kRectangle);
  Region(const Region& other);
  Region(Region&& other) noexcept;
  Region& operator=(Region other) noexcept;
  ~Region();

  Region Interselected(const Region& other) const;
  Region United(const Region& other) const;
  /// This area without the other.
  Region Substracted(const Region& other) const;
  /// The area that belongs to just one of the two.
  Region Xored(const Region& other) const;

  bool operator==(const Region& other) const;
  bool operator!=(const Region& other) const;

  /// The platform region, which stays this object's.
  HRGN PlatformRegion() const;

 private:
  Region Combined(const Region& other, int mode) const;

  HRGN region_;
};

}  // namespace Kivra
