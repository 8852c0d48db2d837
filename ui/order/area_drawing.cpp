/*
 * Paints the areas of one page into a device context. DrawAreas converts the areas to device space
 * in one pass and uses that list both for the films and, while areas are being put in order, for
 * the numbers and arrows, so an area's position in the list is also the number it shows. What is
 * drawn later covers what came before: films first, then the frame and handles of the selected
 * area, then the labels. GetHandles is the one source of the corner squares.
 */
#include "ui/order/area_drawing.h"

#include <string>

#include "common/drawing/gdi_scope.h"
#include "common/drawing/overlay_shapes.h"
#include "common/drawing/page_views.h"
#include "platform/interface/color.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/gdiplus.h"

namespace accessibility_plugin {

namespace {

constexpr COLORREF kFilm = RGB(113, 213, 213);
constexpr COLORREF kMarked = RGB(254, 0, 0);
// Half the side of a handle: a corner at (100, 50) gets the square from (98, 48) to (102, 52).
constexpr int kHandleReach = 2;

void DrawSelected(HDC deviceContext, const RECT& area) {
  DrawRectFrame(deviceContext, area, kMarked);
  for (const RECT& handle : GetHandles(area)) {
    Rectangle(deviceContext, handle.left, handle.top, handle.right, handle.bottom);
  }
}

/// Draws an arrow from one label to the other, between the corners that face each other.
void DrawArrow(HDC deviceContext, const RECT& from, const RECT& to) {
  using namespace Gdiplus;
  constexpr float kPenWidth = 2, kHeadSize = 5;
  // Adding opposite edges compares the centres without halving them. With a label from 10 to 30
  // and the next from 100 to 120, 40 > 220 is false, so the line leaves at the right edge, 30, and
  // arrives at the left edge, 100.
  const bool leftwards = from.left + from.right > to.left + to.right;
  const bool upwards = from.top + from.bottom > to.top + to.bottom;
  GpGraphics* graphics = nullptr;
  if (GdipCreateFromHDC(deviceContext, &graphics) != Ok) return;
  GpPen* pen = nullptr;
  GpCustomLineCap* head = nullptr;
  GdipSetSmoothingMode(graphics, SmoothingModeAntiAlias);
  GdipCreatePen1(ColorUtilArgb(255, 255, 0, 0), kPenWidth, UnitWorld, &pen);
  GdipCreateAdjustableArrowCap(kHeadSize, kHeadSize, true, &head);
  GdipSetPenCustomEndCap(pen, head);
  GdipDrawLineI(graphics, pen, leftwards ? from.left : from.right, upwards ? from.top : from.bottom,
                leftwards ? to.right : to.left, upwards ? to.bottom : to.top);
  // Handles of the flat GDI+ interface are not released by themselves, so a return added above
  // must delete them too.
  GdipDeleteCustomLineCap(head);
  GdipDeletePen(pen);
  GdipDeleteGraphics(graphics);
}

/// The place of the label, a little inside the upper right corner of the area.
RECT PlaceLabel(HDC deviceContext, const RECT& area, const std::u16string& text) {
  constexpr int kPadding = 2, kInset = 3;
  SIZE size;
  // The text is measured with the font that the context holds now, so the caller has to select the
  // font first.
  GetTextExtentPoint32W(deviceContext, text.c_str(), static_cast<int>(text.size()), &size);
  // For an area with right edge 200 and top 50, and a text of 12 by 16, the label spans 183 to 199
  // across and 51 to 71 down.
  const int right = area.right - kInset, top = area.top + kInset;
  return {right - size.cx - kPadding, top - kPadding, right + kPadding, top + size.cy + kPadding};
}

void DrawOrder(HDC deviceContext, const std::vector<RECT>& areas, size_t placedCount) {
  const OwnedObject marked(CreateSolidBrush(kMarked));
  const SelectedObject font(deviceContext, GetStockObject(DEFAULT_GUI_FONT));
  // The digits must not paint a background over the film or the filled label. The former mode is
  // put back at the end because the context belongs to the caller.
  const int formerMode = SetBkMode(deviceContext, TRANSPARENT);
  RECT previous;
  for (size_t i = 0; i < areas.size(); ++i) {
    const std::u16string number = FormatWString(u"%d", static_cast<int>(i + 1));
    RECT label = PlaceLabel(deviceContext, areas[i], number);
    if (i < placedCount) FillRect(deviceContext, &label, marked);
    // The first label has no predecessor, and `previous` is not set before the first pass ends.
    // With five areas of which three are placed, labels 1 to 3 are filled and joined by two
    // arrows, while 4 and 5 show only their numbers.
    if (i < placedCount && i > 0) DrawArrow(deviceContext, previous, label);
    previous = label;
    DrawTextW(deviceContext, number.c_str(), -1, &label, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
  }
  SetBkMode(deviceContext, formerMode);
}

}  // namespace

// The corners run from the lower left by way of the upper left and upper right to the lower right,
// so an index into the result names a fixed corner.
std::array<IntRect, 4> GetHandles(const IntRect& area) {
  const auto around = [](int x, int y) {
    return IntRect{x - kHandleReach, y - kHandleReach, x + kHandleReach, y + kHandleReach};
  };
  return {around(area.left, area.bottom), around(area.left, area.top), around(area.right, area.top),
          around(area.right, area.bottom)};
}

void DrawAreas(HDC deviceContext, QN_PageView* pageView, const PageAreas& areas) {
  std::vector<RECT> rects;
  for (const FloatRect& area : areas.GetAll()) rects.push_back(ToDeviceRect(pageView, area));
  DrawTranslucentRect(deviceContext, rects, kFilm, RGB(0, 0, 0));
  if (const FloatRect* selected = areas.GetSelected()) DrawSelected(deviceContext, ToDeviceRect(pageView, *selected));
  if (areas.IsOrdering()) DrawOrder(deviceContext, rects, areas.CountPlaced());
}

}  // namespace accessibility_plugin
