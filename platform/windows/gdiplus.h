// GDI+, the flat functions: translucent colours and wide lines on a device context. Colours are 0xAARRGGBB.
//
// Objects belong to whoever makes them and are counted with those of GDI.
#pragma once

#include "platform/windows/types.h"

namespace Gdiplus {

using ARGB = uint32_t;

struct GpGraphics;
struct GpPen;
struct GpBrush;
struct GpCustomLineCap;

enum GpStatus : int { Ok = 0, InvalidParameter = 2 };
enum GpUnit : int { UnitWorld = 0 };
enum SmoothingMode : int { SmoothingModeDefault = 0, SmoothingModeAntiAlias = 4 };

GpStatus GdipCreateFromHDC(HDC dc, GpGraphics** graphics);
GpStatus GdipDeleteGraphics(GpGraphics* graphics);
GpStatus GdipSetSmoothingMode(GpGraphics* graphics, SmoothingMode mode);

GpStatus GdipCreatePen1(ARGB color, float width, GpUnit unit, GpPen** pen);
GpStatus GdipDeletePen(GpPen* pen);
GpStatus GdipCreateSolidFill(ARGB color, GpBrush** brush);
GpStatus GdipDeleteBrush(GpBrush* brush);

/// Makes an arrow head. Its sizes are multiples of the pen's width.
GpStatus GdipCreateAdjustableArrowCap(float height, float width, bool filled, GpCustomLineCap** cap);
GpStatus GdipDeleteCustomLineCap(GpCustomLineCap* cap);
/// Gives the pen a copy of the line's end.
GpStatus GdipSetPenCustomEndCap(GpPen* pen, const GpCustomLineCap* cap);

GpStatus GdipDrawLineI(GpGraphics* graphics, GpPen* pen, int x1, int y1, int x2, int y2);
GpStatus GdipFillRectangleI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width, int height);

}  // namespace Gdiplus
