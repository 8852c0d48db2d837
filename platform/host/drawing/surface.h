// A picture as Cairo draws on it: colours multiplied by their alpha.
#pragma once

#include <cairo.h>

#include <memory>

#include "platform/host/drawing/bitmap.h"

namespace host {

struct CairoDeleter {
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
  void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
  void operator()(cairo_pattern_t* pattern) const { cairo_pattern_destroy(pattern); }
};
using Surface = std::unique_ptr<cairo_surface_t, CairoDeleter>;
using Canvas = std::unique_ptr<cairo_t, CairoDeleter>;
using Pattern = std::unique_ptr<cairo_pattern_t, CairoDeleter>;

/// Makes a transparent surface. If none can be had, drawing on the result does nothing.
Surface NewSurface(int width, int height);
Surface ToSurface(const QS_BitmapSource& picture);
/// Writes the surface into a picture of the same size.
void CopyPixels(cairo_surface_t* surface, QS_BitmapSource& picture);

}  // namespace host
