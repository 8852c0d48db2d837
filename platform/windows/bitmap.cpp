/*
 * Makes bitmaps, reads single pixels, and moves pictures to and from PNG files through Cairo.
 * NewPicture is the one place where a bitmap's picture is created, so its size limits hold for
 * loaded files as well as for CreateCompatibleBitmap. Failures come back as null or false, and
 * pictures made on the way are released first.
 */
#include <cstddef>
#include <cstdio>
#include <cstring>

#include "platform/files/replacement_file.h"
#include "platform/windows/canvas.h"
#include "platform/windows/desktop.h"
#include "platform/windows/drawing_objects.h"

namespace windows {
namespace {

/// The most pixels of a bitmap, a gigabyte in all. A page rectangle under a high zoom can ask for more.
constexpr int64_t kMostPixels = 1 << 28;

// Cairo reports a failed creation through a surface in an error state, not through null. This
// takes over the reference and gives it up on failure.
cairo_surface_t* UnlessFailed(cairo_surface_t* picture) {
  if (cairo_surface_status(picture) == CAIRO_STATUS_SUCCESS) return picture;
  cairo_surface_destroy(picture);
  return nullptr;
}

}  // namespace

cairo_surface_t* Bitmap::NewPicture(int width, int height) {
  // The product is formed in 64 bits: 65536 by 65536 would overflow an int before the comparison.
  if (width < 1 || height < 1 || int64_t(width) * height > kMostPixels) return nullptr;
  return UnlessFailed(cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height));
}

uint32_t PixelAt(HDC dc, int x, int y) {
  constexpr uint32_t kWhite = 0xFFFFFF;
  cairo_t* cairo = CairoOf(dc);
  cairo_surface_t* picture = cairo ? cairo_get_target(cairo) : nullptr;
  if (!picture || x < 0 || y < 0) return kWhite;
  if (x >= cairo_image_surface_get_width(picture) || y >= cairo_image_surface_get_height(picture)) return kWhite;
  // Cairo may hold back drawing, so it has to be flushed before the pixels are read from memory.
  cairo_surface_flush(picture);
  const uint8_t* row = cairo_image_surface_get_data(picture) + ptrdiff_t{cairo_image_surface_get_stride(picture)} * y;
  uint32_t pixel;
  std::memcpy(&pixel, row + 4 * x, sizeof pixel);
  // The top byte of an RGB24 pixel is unused and may hold anything, so it is masked off.
  return pixel & kWhite;
}

bool SavePicture(HDC dc, const std::string& realPath) {
  cairo_t* cairo = CairoOf(dc);
  files::ReplacementFile file(realPath);
  const cairo_write_func_t write = [](void* stream, const unsigned char* data, unsigned size) {
    return std::fwrite(data, 1, size, static_cast<FILE*>(stream)) == size ? CAIRO_STATUS_SUCCESS
                                                                          : CAIRO_STATUS_WRITE_ERROR;
  };
  // The order matters: Commit is reached only after the whole PNG has been written.
  return cairo && file.Stream() &&
         cairo_surface_write_to_png_stream(cairo_get_target(cairo), write, file.Stream()) == CAIRO_STATUS_SUCCESS &&
         file.Commit();
}

HBITMAP LoadPicture(const std::string& realPath) {
  cairo_surface_t* image = UnlessFailed(cairo_image_surface_create_from_png(realPath.c_str()));
  if (!image) return nullptr;
  // The PNG may have another pixel format, so it is painted onto a new black picture; transparent
  // parts therefore come out dark.
  cairo_surface_t* picture =
      Bitmap::NewPicture(cairo_image_surface_get_width(image), cairo_image_surface_get_height(image));
  if (picture) {
    cairo_t* cairo = cairo_create(picture);
    cairo_set_source_surface(cairo, image, 0, 0);
    cairo_paint(cairo);
    cairo_destroy(cairo);
  }
  cairo_surface_destroy(image);
  return picture ? new Bitmap(picture) : nullptr;
}

}  // namespace windows

HBITMAP CreateCompatibleBitmap(HDC, int width, int height) {
  cairo_surface_t* picture = windows::Bitmap::NewPicture(width, height);
  return picture ? new windows::Bitmap(picture) : nullptr;
}
