/*
 * Draws lines, arrow heads and filled rectangles through Cairo on the picture of a device context.
 * The creating functions hand out heap objects, which the caller gives back to the matching delete
 * function. Objects that are passed in are checked with IsLive first, and InvalidParameter is the
 * answer when one fails.
 */
#include "platform/windows/gdiplus.h"

#include <cmath>
#include <optional>

#include "platform/windows/device_context.h"

using windows::DrawingObject;
using windows::IsLive;

namespace Gdiplus {

struct GpGraphics : DrawingObject {
  explicit GpGraphics(HDC dc) : dc(dc) {}
  // Borrowed, so the context may be deleted before this object.
  HDC dc;
  cairo_antialias_t smoothing = CAIRO_ANTIALIAS_NONE;
};

struct GpCustomLineCap : DrawingObject {
  GpCustomLineCap(float height, float width, bool filled) : shape{height, width, filled} {}
  struct Arrow {
    float height;
    float width;
    bool filled;
  } shape;
};

struct GpPen : DrawingObject {
  GpPen(ARGB color, float width) : color(color), width(width) {}
  ARGB color;
  float width;
  // A copy of the cap's shape, so the cap may be deleted while the pen is still in use. Empty for
  // a plain end.
  std::optional<GpCustomLineCap::Arrow> endCap;
};

struct GpBrush : DrawingObject {
  explicit GpBrush(ARGB color) : color(color) {}
  ARGB color;
};

namespace {

template <typename Object>
GpStatus Delete(Object* object) {
  if (!IsLive(object)) return InvalidParameter;
  delete object;
  return Ok;
}

template <typename Object, typename... Values>
GpStatus Create(Object** out, Values... values) {
  if (!out) return InvalidParameter;
  *out = new Object(values...);
  return Ok;
}

void SetColor(cairo_t* cairo, ARGB color) {
  // Alpha is the top byte, then come red, green and blue: 0x80FF0000 is red with an alpha of 128 /
  // 255, about half.
  cairo_set_source_rgba(cairo, (color >> 16 & 0xFF) / 255.0, (color >> 8 & 0xFF) / 255.0, (color & 0xFF) / 255.0,
                        (color >> 24) / 255.0);
}

/// Draws the arrow head in a system whose x axis runs along the line, with the tip at 0.
void DrawArrow(cairo_t* cairo, const GpCustomLineCap::Arrow& arrow, float penWidth) {
  // The cap is measured in pen widths: height 3 and width 4 with a pen of 2 give a head 6 long and
  // 8 wide, so half is 4.
  const double length = arrow.height * penWidth;
  const double half = arrow.width * penWidth / 2;
  cairo_move_to(cairo, -length, -half);
  cairo_line_to(cairo, 0, 0);
  cairo_line_to(cairo, -length, half);
  // Filling closes the triangle by itself. An open head is stroked with the width and colour that
  // the caller has set.
  arrow.filled ? cairo_fill(cairo) : cairo_stroke(cairo);
}

// The order matters, since dc can be read only from a graphics object that is alive.
bool CanDraw(const GpGraphics* graphics) { return IsLive(graphics) && IsLive(graphics->dc); }

}  // namespace

GpStatus GdipCreateFromHDC(HDC dc, GpGraphics** graphics) {
  return IsLive(dc) ? Create(graphics, dc) : InvalidParameter;
}
GpStatus GdipDeleteGraphics(GpGraphics* graphics) { return Delete(graphics); }

GpStatus GdipSetSmoothingMode(GpGraphics* graphics, SmoothingMode mode) {
  if (!IsLive(graphics)) return InvalidParameter;
  graphics->smoothing = mode == SmoothingModeAntiAlias ? CAIRO_ANTIALIAS_GRAY : CAIRO_ANTIALIAS_NONE;
  return Ok;
}

GpStatus GdipCreatePen1(ARGB color, float width, GpUnit, GpPen** pen) { return Create(pen, color, width); }
GpStatus GdipDeletePen(GpPen* pen) { return Delete(pen); }
GpStatus GdipCreateSolidFill(ARGB color, GpBrush** brush) { return Create(brush, color); }
GpStatus GdipDeleteBrush(GpBrush* brush) { return Delete(brush); }

GpStatus GdipCreateAdjustableArrowCap(float height, float width, bool filled, GpCustomLineCap** cap) {
  return Create(cap, height, width, filled);
}
GpStatus GdipDeleteCustomLineCap(GpCustomLineCap* cap) { return Delete(cap); }

GpStatus GdipSetPenCustomEndCap(GpPen* pen, const GpCustomLineCap* cap) {
  if (!IsLive(pen) || !IsLive(cap)) return InvalidParameter;
  pen->endCap = cap->shape;
  return Ok;
}

GpStatus GdipDrawLineI(GpGraphics* graphics, GpPen* pen, int x1, int y1, int x2, int y2) {
  if (!CanDraw(graphics) || !IsLive(pen)) return InvalidParameter;
  cairo_t* cairo = graphics->dc->cairo;
  cairo_save(cairo);
  cairo_set_antialias(cairo, graphics->smoothing);
  cairo_set_line_cap(cairo, CAIRO_LINE_CAP_BUTT);
  cairo_set_line_width(cairo, pen->width);
  SetColor(cairo, pen->color);
  // Moved by half a pixel, since whole numbers stand for the centres of pixels. The x axis then runs along the line and
  // ends at its end point.
  cairo_translate(cairo, x2 + 0.5, y2 + 0.5);
  // From (0, 0) to (0, 10) the angle is 90 degrees, so the start lies at -10 on the new axis. The
  // conversion to double comes before the subtraction, which could overflow in int.
  cairo_rotate(cairo, std::atan2(double(y2) - y1, double(x2) - x1));
  const double length = std::hypot(double(x2) - x1, double(y2) - y1);
  const double headLength = pen->endCap ? pen->endCap->height * pen->width : 0;
  // The shaft ends at the base of the head, so that its blunt end does not cover the tip. A line
  // no longer than its head is drawn as the head alone.
  if (length > headLength) {
    cairo_move_to(cairo, -length, 0);
    cairo_line_to(cairo, -headLength, 0);
    cairo_stroke(cairo);
  }
  if (pen->endCap) DrawArrow(cairo, *pen->endCap, pen->width);
  cairo_restore(cairo);
  return Ok;
}

GpStatus GdipFillRectangleI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width, int height) {
  // Cairo would extend a negative width to the left, so it is refused here. A width of 0 is
  // accepted and fills nothing.
  if (!CanDraw(graphics) || !IsLive(brush) || width < 0 || height < 0) return InvalidParameter;
  cairo_t* cairo = graphics->dc->cairo;
  // Not moved by half a pixel as lines are, since whole numbers are the edges of pixels here: x 2
  // and width 3 fill the columns 2, 3 and 4.
  cairo_rectangle(cairo, x, y, width, height);
  SetColor(cairo, brush->color);
  cairo_fill(cairo);
  return Ok;
}

}  // namespace Gdiplus
