/*
 * Draws rectangles on a device context in two ways: plain GDI for the translucent film and the
 * one-pixel frame, GDI+ for outlines and fills whose colours carry their own alpha. The helpers
 * from `gdi_scope.h` release GDI objects in reverse order of their making, while the GDI+ objects
 * are deleted by hand once the rectangles are drawn. Nothing is kept between calls.
 */
#include "common/drawing/overlay_shapes.h"

#include "common/drawing/gdi_scope.h"
#include "platform/windows/gdiplus.h"

namespace accessibility_plugin {

namespace {

// Out of 255, so the film covers about 16 % and the page shines through.
constexpr uint8_t kFilmAlpha = 42;

void DrawOutline(Gdiplus::GpGraphics* graphics, Gdiplus::GpPen* pen, const RECT& rect, int penWidth) {
  // Moves the rectangle out by half a pen, so that the lines lie around it and their corners are closed.
  const int half = penWidth / 2;
  // With a pen of 3, half is 1: a rectangle from 10 to 20 gets lines along 9 and 21, and the
  // horizontal ones run from 8 to 22.
  const int left = rect.left - half, top = rect.top - half, right = rect.right + half, bottom = rect.bottom + half;
  GdipDrawLineI(graphics, pen, left - half, top, right + half, top);
  GdipDrawLineI(graphics, pen, right, top - half, right, bottom + half);
  GdipDrawLineI(graphics, pen, right + half, bottom, left - half, bottom);
  GdipDrawLineI(graphics, pen, left, bottom + half, left, top - half);
}

}  // namespace

bool DrawTranslucentRect(HDC deviceContext, const std::vector<RECT>& rects, COLORREF fillColor, COLORREF frameColor) {
  if (!deviceContext || rects.empty()) return false;
  // One pixel of colour is stretched over each rectangle: on a page enlarged many times those are huge.
  HDC colorContext = CreateCompatibleDC(deviceContext);
  {
    // The block ends before `DeleteDC`, since the destructor of `SelectedObject` still needs the
    // context to put the former bitmap back.
    const OwnedObject frame(CreateSolidBrush(frameColor));
    const OwnedObject fill(CreateSolidBrush(fillColor));
    const OwnedObject pixel(CreateCompatibleBitmap(deviceContext, 1, 1));
    const SelectedObject selected(colorContext, pixel);
    const RECT whole = {0, 0, 1, 1};
    FillRect(colorContext, &whole, fill);
    for (const RECT& rect : rects) {
      AlphaBlend(deviceContext, rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top, colorContext, 0, 0,
                 1, 1, {.SourceConstantAlpha = kFilmAlpha});
      FrameRect(deviceContext, &rect, frame);
    }
  }
  DeleteDC(colorContext);
  return true;
}

void DrawRectFrame(HDC deviceContext, const RECT& rect, COLORREF color) {
  const OwnedObject brush(CreateSolidBrush(color));
  FrameRect(deviceContext, &rect, brush);
}

bool DrawRectOutlines(HDC deviceContext, const std::vector<RECT>& rects, uint32_t fillColor, uint32_t penColor,
                      OutlineMode mode, int penWidth) {
  if (!deviceContext || rects.empty()) return false;
  Gdiplus::GpGraphics* graphics = nullptr;
  // A failure here still gives true: false is kept for a missing context or an empty list.
  if (Gdiplus::GdipCreateFromHDC(deviceContext, &graphics) != Gdiplus::Ok) return true;
  if (mode == OutlineMode::kOutline) {
    Gdiplus::GpPen* pen = nullptr;
    Gdiplus::GdipCreatePen1(penColor, static_cast<float>(penWidth), Gdiplus::UnitWorld, &pen);
    for (const RECT& rect : rects) DrawOutline(graphics, pen, rect, penWidth);
    Gdiplus::GdipDeletePen(pen);
  } else {
    Gdiplus::GpBrush* brush = nullptr;
    Gdiplus::GdipCreateSolidFill(fillColor, &brush);
    for (const RECT& rect : rects) {
      Gdiplus::GdipFillRectangleI(graphics, brush, rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top);
    }
    Gdiplus::GdipDeleteBrush(brush);
  }
  Gdiplus::GdipDeleteGraphics(graphics);
  return true;
}

}  // namespace accessibility_plugin
