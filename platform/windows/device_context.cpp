/*
 * Creates device contexts, selects objects into them and destroys them. A context made for a
 * window or the screen draws on a given picture for life, while a memory context draws on
 * whichever bitmap is selected. Each selection is counted in the object, and DeleteObject relies
 * on that count. The public functions check their handles with IsLive before they use them.
 */
#include "platform/windows/device_context.h"

#include <initializer_list>

#include "platform/windows/canvas.h"

using namespace windows;

namespace {

constexpr int kDotsPerInch = 96;

// Returns the object that was selected before, so that the caller can put it back. Selecting the
// same object again leaves its count unchanged.
template <typename Kind>
HGDIOBJ Exchange(Kind*& place, Kind* object) {
  Kind* old = place;
  ++object->selections;
  if (old) --old->selections;
  place = object;
  return old;
}

}  // namespace

HDC__::HDC__(cairo_surface_t* picture) {
  DrawOn(picture);
  SelectStockObjects();
}

// The one-pixel bitmap belongs to the system, so it is not counted as a caller's object and
// DeleteObject leaves it alone.
HDC__::HDC__() : firstBitmap_(std::make_unique<Bitmap>(Bitmap::NewPicture(1, 1), Ownership::kSystem)) {
  SelectBitmap(firstBitmap_.get());
  SelectStockObjects();
}

HDC__::~HDC__() {
  // Releases the selections, without which DeleteObject would go on refusing these objects. A
  // window's context has no bitmap, hence the null check.
  for (GdiObject* object : std::initializer_list<GdiObject*>{pen, brush, font, bitmap_})
    if (object) --object->selections;
  cairo_destroy(cairo);
}

void HDC__::SelectStockObjects() {
  Select(GetStockObject(BLACK_PEN));
  Select(GetStockObject(WHITE_BRUSH));
  Select(GetStockObject(SYSTEM_FONT));
}

HGDIOBJ HDC__::Select(GdiObject* object) {
  if (auto* selected = dynamic_cast<Pen*>(object)) return Exchange(pen, selected);
  if (auto* selected = dynamic_cast<Brush*>(object)) return Exchange(brush, selected);
  if (auto* selected = dynamic_cast<Font*>(object)) return Exchange(font, selected);
  if (auto* selected = dynamic_cast<Bitmap*>(object)) return SelectBitmap(selected);
  return nullptr;
}

HGDIOBJ HDC__::SelectBitmap(Bitmap* selected) {
  const bool isWindowContext = !firstBitmap_;
  // A bitmap can be in one context at a time, unlike pens, brushes and fonts; selecting it again
  // where it already is succeeds.
  if (isWindowContext || (selected->selections > 0 && selected != bitmap_)) return nullptr;
  // This starts a new Cairo context, so a clip or transformation set on the old one is gone.
  DrawOn(selected->picture);
  return Exchange(bitmap_, selected);
}

void HDC__::DrawOn(cairo_surface_t* picture) {
  if (cairo) cairo_destroy(cairo);
  cairo = cairo_create(picture);
  cairo_set_antialias(cairo, CAIRO_ANTIALIAS_NONE);
}

void HDC__::SetColor(COLORREF color) {
  // A COLORREF holds red in its lowest byte: 0x0000FF gives (1, 0, 0).
  cairo_set_source_rgb(cairo, (color & 0xFF) / 255.0, (color >> 8 & 0xFF) / 255.0, (color >> 16 & 0xFF) / 255.0);
}

void HDC__::Fill(COLORREF color) {
  SetColor(color);
  cairo_fill(cairo);
}

void HDC__::Stroke(COLORREF color) {
  SetColor(color);
  cairo_stroke(cairo);
}

HDC GetDC(HWND handle) {
  if (!handle) {
    cairo_surface_t* screen = Bitmap::NewPicture(1, 1);
    HDC dc = new HDC__(screen);
    // The context holds its own reference to the picture, so this one can go.
    cairo_surface_destroy(screen);
    return dc;
  }
  cairo_surface_t* picture = PictureOf(handle);
  return picture ? new HDC__(picture) : nullptr;
}

int ReleaseDC(HWND, HDC dc) { return DeleteDC(dc); }

HDC CreateCompatibleDC(HDC) { return new HDC__; }

bool DeleteDC(HDC dc) {
  if (!IsLive(dc)) return false;
  delete dc;
  return true;
}

int GetDeviceCaps(HDC dc, int index) {
  return IsLive(dc) && (index == LOGPIXELSX || index == LOGPIXELSY) ? kDotsPerInch : 0;
}

HGDIOBJ SelectObject(HDC dc, HGDIOBJ object) { return IsLive(dc) && IsLive(object) ? dc->Select(object) : nullptr; }

cairo_t* windows::CairoOf(HDC dc) { return IsLive(dc) ? dc->cairo : nullptr; }
