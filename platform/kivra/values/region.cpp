/*
 * Wraps a GDI region handle so that each object deletes its own. Constructors create or copy a
 * handle, moving hands it over and leaves null behind, and the four set operations run through
 * Combined, which writes into a fresh region and leaves both operands as they were.
 */
#include "platform/kivra/values/region.h"

#include <utility>

#include "platform/windows/gdi.h"

namespace Kivra {
namespace {

HRGN Make(const Rect& rect, RegionType type) {
  switch (type) {
    case RegionType::kRectangle:
      return CreateRectRgn(rect.Left(), rect.Top(), rect.Right(), rect.Bottom());
    case RegionType::kEllipse:
      return CreateEllipticRgn(rect.Left(), rect.Top(), rect.Right(), rect.Bottom());
  }
  return nullptr;
}

HRGN Copy(HRGN region) {
  if (!region) return nullptr;
  // CombineRgn writes into a region that already exists, so an empty one is made first.
  const HRGN copy = CreateRectRgn(0, 0, 0, 0);
  CombineRgn(copy, region, nullptr, RGN_COPY);
  return copy;
}

}  // namespace

Region::Region() : Region(Rect()) {}
Region::Region(HRGN region) : region_(Copy(region)) {}
Region::Region(const Rect& rect, RegionType type) : region_(Make(rect, type)) {}
Region::Region(int32_t x, int32_t y, int32_t width, int32_t height, RegionType type)
    : Region(Rect(x, y, width, height), type) {}
Region::Region(const Region& other) : Region(other.region_) {}
Region::Region(Region&& other) noexcept : region_(std::exchange(other.region_, nullptr)) {}

// The parameter is taken by value, so the copy or move is done before the swap. The old handle
// leaves with the parameter and is deleted by its destructor, which also makes self-assignment
// harmless.
Region& Region::operator=(Region other) noexcept {
  std::swap(region_, other.region_);
  return *this;
}

Region::~Region() {
  if (region_) DeleteObject(region_);
}

Region Region::Interselected(const Region& other) const { return Combined(other, RGN_AND); }
Region Region::United(const Region& other) const { return Combined(other, RGN_OR); }
Region Region::Substracted(const Region& other) const { return Combined(other, RGN_DIFF); }
Region Region::Xored(const Region& other) const { return Combined(other, RGN_XOR); }

// The default constructor supplies the target handle. The order of operands matters for RGN_DIFF,
// which keeps what is in this region and not in the other.
Region Region::Combined(const Region& other, int mode) const {
  Region result;
  CombineRgn(result.region_, region_, other.region_, mode);
  return result;
}

bool Region::operator==(const Region& other) const { return EqualRgn(region_, other.region_); }
bool Region::operator!=(const Region& other) const { return !(*this == other); }

HRGN Region::PlatformRegion() const { return region_; }

}  // namespace Kivra
