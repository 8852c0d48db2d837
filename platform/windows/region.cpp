/*
 * Makes, combines and queries regions, whose area is a cairo region of whole pixels. Both creators
 * build the area from rectangles through Add, with right and bottom edges exclusive. The other
 * functions first turn their handles into regions with Live, and answer kError or false when a
 * region they need is null. CombineRgn and GetRgnBox report the shape through Complexity.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/windows/drawing_objects.h"

using namespace windows;

namespace {

constexpr int kError = 0;
constexpr int kEmpty = 1;
constexpr int kOneRectangle = 2;
constexpr int kSeveralRectangles = 3;

/// The greatest width and height of an ellipse, which is kept row by row.
constexpr int kLargestEllipse = 32767;

int Complexity(const Region& region) {
  // No rectangle gives 1, one gives 2, and two or more are capped at 3.
  return std::min(kEmpty + cairo_region_num_rectangles(region.area), kSeveralRectangles);
}

void Add(Region& region, int left, int top, int right, int bottom) {
  const cairo_rectangle_int_t rectangle{left, top, right - left, bottom - top};
  if (right > left && bottom > top) cairo_region_union_rectangle(region.area, &rectangle);
}

}  // namespace

HRGN CreateRectRgn(int left, int top, int right, int bottom) {
  auto* region = new Region;
  Add(*region, std::min(left, right), std::min(top, bottom), std::max(left, right), std::max(top, bottom));
  return region;
}

HRGN CreateEllipticRgn(int left, int top, int right, int bottom) {
  if (left > right) std::swap(left, right);
  if (top > bottom) std::swap(top, bottom);
  // Converted before the subtraction, since the distance between two ints can overflow an int.
  const double width = double(right) - left;
  const double height = double(bottom) - top;
  // Leaves before anything is allocated, and bounds the number of rows below.
  if (width > kLargestEllipse || height > kLargestEllipse) return nullptr;
  auto* region = new Region;
  for (int y = top; y < bottom; ++y) {
    // A pixel belongs to the ellipse when its centre lies inside.
    const double fromCentre = (y + 0.5 - top) / height * 2 - 1;
    // In a circle from 0 to 4, row 0 has `fromCentre` -0.75 and `half` about 1.32. The edges
    // become ceil(0.18) = 1 and floor(3.82) = 3, so pixels 1 and 2 are in. Row centres lie
    // strictly between top and bottom, which keeps the root's argument positive. A height of 0
    // runs no row, so nothing is divided by it.
    const double half = width / 2 * std::sqrt(1 - fromCentre * fromCentre);
    const double centre = left + width / 2;
    Add(*region, static_cast<int>(std::ceil(centre - half - 0.5)), y, static_cast<int>(std::floor(centre + half + 0.5)),
        y + 1);
  }
  return region;
}

int CombineRgn(HRGN targetHandle, HRGN firstHandle, HRGN secondHandle, int mode) {
  auto* target = Live<Region>(targetHandle);
  const auto* first = Live<Region>(firstHandle);
  const auto* second = Live<Region>(secondHandle);
  if (!target || !first || (!second && mode != RGN_COPY)) return kError;
  // Works on a copy, so the target may also be one of the sources, and an unknown mode leaves it
  // unchanged.
  cairo_region_t* result = cairo_region_copy(first->area);
  switch (mode) {
    case RGN_AND:
      cairo_region_intersect(result, second->area);
      break;
    case RGN_OR:
      cairo_region_union(result, second->area);
      break;
    case RGN_XOR:
      cairo_region_xor(result, second->area);
      break;
    case RGN_DIFF:
      cairo_region_subtract(result, second->area);
      break;
    case RGN_COPY:
      break;
    default:
      cairo_region_destroy(result);
      return kError;
  }
  cairo_region_destroy(std::exchange(target->area, result));
  return Complexity(*target);
}

bool EqualRgn(HRGN first, HRGN second) {
  const auto* one = Live<Region>(first);
  const auto* other = Live<Region>(second);
  // A null region equals nothing, not even another null one.
  return one && other && cairo_region_equal(one->area, other->area);
}

int GetRgnBox(HRGN handle, RECT* box) {
  const auto* region = Live<Region>(handle);
  if (!region || !box) return kError;
  cairo_rectangle_int_t extents;
  cairo_region_get_extents(region->area, &extents);
  *box = {extents.x, extents.y, extents.x + extents.width, extents.y + extents.height};
  return Complexity(*region);
}

bool PtInRegion(HRGN handle, int x, int y) {
  const auto* region = Live<Region>(handle);
  return region && cairo_region_contains_point(region->area, x, y);
}
