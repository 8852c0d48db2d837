// A device context: a picture to draw on, and the objects selected for it.
#pragma once

#include <memory>

#include "platform/windows/drawing_objects.h"

struct HDC__ : windows::DrawingObject {
  /// Draws on the picture and keeps a reference to it.
  explicit HDC__(cairo_surface_t* picture);
  /// Makes a memory context with a bitmap of its own.
  HDC__();
  ~HDC__() override;

  HGDIOBJ Select(GdiObject* object);

  void SetColor(COLORREF color);
  // These fill or stroke the path in a colour, and drop the path.
  void Fill(COLORREF color);
  void Stroke(COLORREF color);

  cairo_t* cairo = nullptr;
  windows::Pen* pen = nullptr;
  windows::Brush* brush = nullptr;
  windows::Font* font = nullptr;
  POINT position;
  COLORREF textColor = RGB(0, 0, 0);
  int backgroundMode = OPAQUE;

 private:
  void SelectStockObjects();
  HGDIOBJ SelectBitmap(windows::Bitmap* selected);
  void DrawOn(cairo_surface_t* picture);

  /// The selected bitmap; null for the context of a window.
  windows::Bitmap* bitmap_ = nullptr;
  std::unique_ptr<windows::Bitmap> firstBitmap_;
};
