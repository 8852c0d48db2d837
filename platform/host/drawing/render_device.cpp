/*
 * Runs a callback on the canvas of the device context or, if there is none, on a surface made from
 * the bitmap. The bitmap receives the pixels only when Cairo reports no error.
 */
#include "platform/host/drawing/render_device.h"

#include "platform/windows/canvas.h"

bool QPD_RenderDevice::Draw(const std::function<void(cairo_t*)>& draw) const {
  if (cairo_t* cairo = dc ? windows::CairoOf(dc) : nullptr) {
    cairo_save(cairo);
    cairo_set_antialias(cairo, CAIRO_ANTIALIAS_DEFAULT);
    draw(cairo);
    cairo_restore(cairo);
    return true;
  }
  if (!bitmap || bitmap->IsEmpty()) return false;
  const host::Surface surface = host::ToSurface(*bitmap);
  const host::Canvas canvas(cairo_create(surface.get()));
  draw(canvas.get());
  if (cairo_status(canvas.get()) != CAIRO_STATUS_SUCCESS) return false;
  host::CopyPixels(surface.get(), *bitmap);
  return true;
}
