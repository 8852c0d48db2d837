/*
 * Moves pictures between bitmaps with plain alpha and Cairo image surfaces, whose colours are
 * multiplied by alpha. ToSurface reads rows and multiplies them in place; CopyPixels divides them
 * again and writes them back.
 */
#include "platform/host/drawing/surface.h"

#include <vector>

namespace host {
namespace {

constexpr uint32_t kOpaque = 0xFF;

uint32_t Multiplied(uint32_t color) {
  const uint32_t alpha = color >> 24;
  if (alpha == kOpaque) return color;
  uint32_t result = alpha << 24;
  // Adding 127 rounds to the nearest value: 200 at alpha 128 becomes 100.
  for (const int shift : {0, 8, 16}) result |= ((color >> shift & 0xFF) * alpha + 127) / kOpaque << shift;
  return result;
}

uint32_t Divided(uint32_t color) {
  const uint32_t alpha = color >> 24;
  // Alpha 0 has no colour to restore and would divide by zero.
  if (alpha == kOpaque || alpha == 0) return alpha ? color : 0;
  uint32_t result = alpha << 24;
  // Rounding can lose a little: 100 at alpha 128 comes back as 199, not 200.
  for (const int shift : {0, 8, 16}) result |= ((color >> shift & 0xFF) * kOpaque + alpha / 2) / alpha << shift;
  return result;
}

// Goes by the stride, as rows may be longer than their pixels.
uint32_t* Row(cairo_surface_t* surface, int y) {
  return reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(surface) +
                                     ptrdiff_t{cairo_image_surface_get_stride(surface)} * y);
}

}  // namespace

Surface NewSurface(int width, int height) {
  return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
}

Surface ToSurface(const QS_BitmapSource& picture) {
  Surface surface = NewSurface(picture.width, picture.height);
  if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) return surface;
  for (int y = 0; y < picture.height; ++y) {
    uint32_t* row = Row(surface.get(), y);
    picture.ReadRow(y, row);
    for (int x = 0; x < picture.width; ++x) row[x] = Multiplied(row[x]);
  }
  // Cairo must be told about pixels that were written past it.
  cairo_surface_mark_dirty(surface.get());
  return surface;
}

void CopyPixels(cairo_surface_t* surface, QS_BitmapSource& picture) {
  // Finishes pending drawing before the pixels are read directly.
  cairo_surface_flush(surface);
  // A failed surface has no pixels; the picture then stays unchanged.
  if (!cairo_image_surface_get_data(surface)) return;
  std::vector<uint32_t> colors(picture.width);
  for (int y = 0; y < picture.height; ++y) {
    const uint32_t* row = Row(surface, y);
    for (int x = 0; x < picture.width; ++x) colors[x] = Divided(row[x]);
    picture.WriteRow(y, colors.data());
  }
}

}  // namespace host
