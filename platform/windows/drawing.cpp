/*
 * Draws lines, rectangles and scaled pictures on device contexts by turning GDI's whole-pixel
 * rules into Cairo paths. The helpers only add to the current path; Fill or Stroke then paints and
 * drops it, so each call leaves an empty path to the next. Right and bottom edges are exclusive,
 * and so is the end of a thin line. Handles are checked before anything is drawn.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/windows/device_context.h"

using namespace windows;

namespace {

/// Adds the pixels of a line whose pen is one pixel wide: exactly one in each column of a flat line, and one in each
/// row of a steep one.
void AddThinLine(cairo_t* cairo, POINT from, POINT to) {
  // The two points must differ, or the divisions by steps below would be by zero; LineTo sees to
  // that.
  const double dx = double(to.x) - from.x;
  const double dy = double(to.y) - from.y;
  const double steps = std::max(std::abs(dx), std::abs(dy));
  // Both ends are moved back by half a step, so that the first pixel is drawn whole and the last point stays free.
  const double backX = dx / steps / 2;
  const double backY = dy / steps / 2;
  // Narrows a slanted line so that it is one pixel high in each column, or wide in each row. For
  // dx = 4 and dy = 3 the width is 4 / 5 = 0.8.
  cairo_set_line_width(cairo, steps / std::hypot(dx, dy));
  // From (0, 0) to (4, 0) the path runs from x = 0 to x = 4 at y = 0.5, which covers pixels 0 to 3
  // and leaves 4 free.
  cairo_move_to(cairo, from.x + 0.5 - backX, from.y + 0.5 - backY);
  cairo_line_to(cairo, to.x + 0.5 - backX, to.y + 0.5 - backY);
}

void AddRectangle(cairo_t* cairo, int left, int top, int right, int bottom) {
  cairo_rectangle(cairo, left, top, double(right) - left, double(bottom) - top);
}

/// Adds the outermost pixels of the rectangle.
void AddFrame(cairo_t* cairo, int left, int top, int right, int bottom) {
  // The strips overlap at the corners. All four run the same way round, so Cairo's default winding
  // rule fills the overlaps too; this needs right > left and bottom > top.
  AddRectangle(cairo, left, top, right, top + 1);
  AddRectangle(cairo, left, bottom - 1, right, bottom);
  AddRectangle(cairo, left, top, left + 1, bottom);
  AddRectangle(cairo, right - 1, top, right, bottom);
}

}  // namespace

bool MoveToEx(HDC dc, int x, int y, POINT* previous) {
  if (!IsLive(dc)) return false;
  if (previous) *previous = dc->position;
  dc->position = {x, y};
  return true;
}

bool LineTo(HDC dc, int x, int y) {
  if (!IsLive(dc)) return false;
  // The position moves even when the pen is invisible, so that the next line starts at the right
  // place.
  const POINT from = std::exchange(dc->position, POINT{x, y});
  if (!dc->pen->isVisible || (from.x == x && from.y == y)) return true;
  if (dc->pen->width == 1) {
    cairo_set_line_cap(dc->cairo, CAIRO_LINE_CAP_BUTT);
    AddThinLine(dc->cairo, from, {x, y});
  } else {
    cairo_set_line_cap(dc->cairo, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_width(dc->cairo, dc->pen->width);
    // Whole coordinates lie between pixels in Cairo; the half puts a wide line on the pixel
    // centres.
    cairo_move_to(dc->cairo, from.x + 0.5, from.y + 0.5);
    cairo_line_to(dc->cairo, x + 0.5, y + 0.5);
  }
  dc->Stroke(dc->pen->color);
  return true;
}

bool Rectangle(HDC dc, int left, int top, int right, int bottom) {
  if (!IsLive(dc)) return false;
  if (left > right) std::swap(left, right);
  if (top > bottom) std::swap(top, bottom);
  if (left == right || top == bottom) return true;
  // The brush comes first, so that the outline lies on top of the filling.
  if (dc->brush->isVisible) {
    AddRectangle(dc->cairo, left, top, right, bottom);
    dc->Fill(dc->brush->color);
  }
  if (!dc->pen->isVisible) return true;
  if (dc->pen->width == 1) {
    AddFrame(dc->cairo, left, top, right, bottom);
    dc->Fill(dc->pen->color);
  } else {
    cairo_set_line_width(dc->cairo, dc->pen->width);
    // The path runs through the centres of the outermost pixels: from 0 to 10 it goes from 0.5 to
    // 9.5. A wide pen reaches beyond the rectangle on both sides of that path.
    cairo_rectangle(dc->cairo, left + 0.5, top + 0.5, double(right) - left - 1, double(bottom) - top - 1);
    dc->Stroke(dc->pen->color);
  }
  return true;
}

int FrameRect(HDC dc, const RECT* rect, HBRUSH brush) {
  const auto* frame = Live<Brush>(brush);
  if (!IsLive(dc) || !rect || !frame) return 0;
  // An empty rectangle counts as a failure here, while FillRect reports success for it.
  if (rect->right <= rect->left || rect->bottom <= rect->top) return 0;
  if (!frame->isVisible) return 1;
  AddFrame(dc->cairo, rect->left, rect->top, rect->right, rect->bottom);
  dc->Fill(frame->color);
  return 1;
}

int FillRect(HDC dc, const RECT* rect, HBRUSH brush) {
  const auto* fill = Live<Brush>(brush);
  if (!IsLive(dc) || !rect || !fill) return 0;
  if (!fill->isVisible || rect->right <= rect->left || rect->bottom <= rect->top) return 1;
  AddRectangle(dc->cairo, rect->left, rect->top, rect->right, rect->bottom);
  dc->Fill(fill->color);
  return 1;
}

bool AlphaBlend(HDC target, int x, int y, int width, int height, HDC source, int sourceX, int sourceY, int sourceWidth,
                int sourceHeight, BLENDFUNCTION blend) {
  if (!IsLive(target) || !IsLive(source)) return false;
  if (width < 0 || height < 0 || sourceX < 0 || sourceY < 0 || sourceWidth <= 0 || sourceHeight <= 0) return false;
  // An empty rectangle needs no drawing, and gives no scale that Cairo could work with.
  if (width == 0 || height == 0) return true;
  cairo_t* cairo = target->cairo;
  // The clip, scale and source set below must not reach later drawing on this context.
  cairo_save(cairo);
  // The clip is set in target pixels, before the scale. It keeps out the parts of the source
  // picture that lie around the wanted rectangle.
  AddRectangle(cairo, x, y, x + width, y + height);
  cairo_clip(cairo);
  cairo_translate(cairo, x, y);
  cairo_scale(cairo, double(width) / sourceWidth, double(height) / sourceHeight);
  // The offset is in source pixels because the scale is already in force. With sourceX = 10 and a
  // scale of 0.5, source column 10 lands at (10 - 10) * 0.5 = 0, which is x on the target.
  cairo_set_source_surface(cairo, cairo_get_target(source->cairo), -sourceX, -sourceY);
  cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_NEAREST);
  // Of the blend settings only the constant alpha is used: 255 paints in full, 0 leaves the target
  // as it is.
  cairo_paint_with_alpha(cairo, blend.SourceConstantAlpha / 255.0);
  cairo_restore(cairo);
  return true;
}
