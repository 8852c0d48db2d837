// What the drawing functions work on: the objects behind the handles of GDI and GDI+.
//
// Every object that a caller has to give back is registered while it lives. That is how a stale handle is told from a
// good one, and how a leak shows.
#pragma once

#include <cairo.h>

#include "platform/windows/gdi.h"

namespace windows {

class DrawingObject {
 public:
  enum class Ownership { kCaller, kSystem };

  explicit DrawingObject(Ownership ownership = Ownership::kCaller);
  virtual ~DrawingObject();
  DrawingObject(const DrawingObject&) = delete;
  DrawingObject& operator=(const DrawingObject&) = delete;

  bool BelongsToSystem() const { return ownership_ == Ownership::kSystem; }

 private:
  Ownership ownership_;
};

bool IsLive(const DrawingObject* object);

}  // namespace windows

struct GdiObject : windows::DrawingObject {
  using DrawingObject::DrawingObject;
  /// The number of contexts that have selected the object.
  int selections = 0;
};

namespace windows {

struct Pen : GdiObject {
  Pen(int style, int width, COLORREF color, Ownership ownership = Ownership::kCaller)
      : GdiObject(ownership), isVisible(style != PS_NULL), width(width > 1 ? width : 1), color(color) {}
  bool isVisible;
  int width;
  COLORREF color;
};

struct Brush : GdiObject {
  explicit Brush(COLORREF color, bool isVisible = true, Ownership ownership = Ownership::kCaller)
      : GdiObject(ownership), isVisible(isVisible), color(color) {}
  bool isVisible;
  COLORREF color;
};

struct Font : GdiObject {
  explicit Font(int height, Ownership ownership = Ownership::kCaller);
  ~Font() override;
  cairo_scaled_font_t* scaled;
};

struct Bitmap : GdiObject {
  /// Takes over the picture, which has 32-bit pixels without alpha.
  explicit Bitmap(cairo_surface_t* picture, Ownership ownership = Ownership::kCaller)
      : GdiObject(ownership), picture(picture) {}
  ~Bitmap() override { cairo_surface_destroy(picture); }
  /// Makes a black picture; null when the size is empty or too large.
  static cairo_surface_t* NewPicture(int width, int height);
  cairo_surface_t* picture;
};

struct Region : GdiObject {
  Region() : area(cairo_region_create()) {}
  ~Region() override { cairo_region_destroy(area); }
  cairo_region_t* area;
};

/// The object behind a handle when it lives and is of that kind, else null.
template <typename Kind, typename Handle>
Kind* Live(Handle* handle) {
  return IsLive(handle) ? dynamic_cast<Kind*>(handle) : nullptr;
}

}  // namespace windows
