// A device context: a picture to draw on, and the objects selected for it.
#pragma once

#include <memory>

#include "platform/windows/drawing_objects.h"

struct HDC__ : windows::DrawingObject {
  /// Draws on the picture, of which it keeps a reference.
  explicit HDC__(cairo_surface_t* picture);
  /// A memory context with a bitmap of its own.
  HDC__();
  ~HDC__() override;

  HGDIOBJ Select(GdiObject* object);

  void SetColor(COLORREF color);
  // Fill or stroke the path in a colour and drop it.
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

  /// Null for the context of a window.
  windows::Bitmap* bitmap_ = nullptr;
  std::unique_ptr<windows::Bitmap> firstBitmap_;
};
