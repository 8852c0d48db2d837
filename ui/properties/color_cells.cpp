/*
 * Supplies the colours, geometry and keyboard moves of a colour picker. The grid has 13 columns of
 * 7 cells, numbered down the columns from 1, so (cell - 1) / 7 is the column and the remainder the
 * row: cell 9 lies in column 1, row 1. Two wide rows, for no colour and for another colour, frame
 * the grid, the first of them optional. Colours, moves and rectangles share this numbering and
 * must change together.
 */
#include "ui/properties/color_cells.h"

#include "common/drawing/page_views.h"

namespace accessibility_plugin {

namespace {

constexpr int kColumns = 13;
constexpr int kRows = 7;

/// One channel of a colour. `low` and `high` are its smallest and largest channel, and `hue` is turned to the wanted
/// one.
double Channel(double low, double high, double hue) {
  // The hue is a turn from 0 to 1, and the shift by a third for red or blue can leave that range
  // by less than one turn.
  if (hue < 0) hue += 1;
  if (hue > 1) hue -= 1;
  if (hue < 1.0 / 6) return low + (high - low) * 6 * hue;
  if (hue < 1.0 / 2) return high;
  if (hue < 2.0 / 3) return low + (high - low) * (2.0 / 3 - hue) * 6;
  return low;
}

/// The colour of a hue, a lightness and a saturation from 0 to 240, as the system's colour dialog counts them.
COLORREF HlsToRgb(int hue, int lightness, int saturation) {
  constexpr double kMaximum = 240;
  const double h = hue / kMaximum, l = lightness / kMaximum, s = saturation / kMaximum;
  // For hue 0, lightness 120 and saturation 240, high is 1 and low is 0, which gives RGB(255, 0,
  // 0). Saturation 0 makes both equal to the lightness, hence a grey.
  const double high = l < 0.5 ? l * (1 + s) : l + s - l * s;
  const double low = 2 * l - high;
  const auto channel = [&](double turn) { return static_cast<int>(Channel(low, high, h + turn) * 255 + 0.5); };
  return RGB(channel(1.0 / 3), channel(0), channel(-1.0 / 3));
}

int Round(double value) { return static_cast<int>(value + 0.5); }

}  // namespace

COLORREF GetCellColor(int cell) {
  if (cell < kFirstColorCell || cell > kLastColorCell) return RGB(255, 255, 255);
  const int column = (cell - 1) / kRows, row = (cell - 1) % kRows;
  const bool isGrey = column == kColumns - 1;
  // The last column runs from white to black in steps of 40. The others take hues from 0 to 220
  // and get darker downwards, from lightness 210 to 30.
  return isGrey ? HlsToRgb(0, 240 - 40 * row, 0) : HlsToRgb(20 * column, 210 - 30 * row, 240);
}

int FindCellOfColor(COLORREF color) {
  // White is found in the grid too, at cell 85, the top of the grey column.
  for (int cell = kFirstColorCell; cell <= kLastColorCell; ++cell)
    if (GetCellColor(cell) == color) return cell;
  return kOtherColorCell;
}

int MoveFromCell(int cell, CellMove move, bool hasNoColorRow) {
  const int first = hasNoColorRow ? kNoColorCell : kFirstColorCell;
  const int row = (cell - 1) % kRows;
  const bool isRow = cell == kNoColorCell || cell == kOtherColorCell;
  switch (move) {
    case CellMove::kLeft:
      if (cell == kNoColorCell) return kOtherColorCell;
      if (cell == kOtherColorCell) return kLastColorCell;
      if (cell == kFirstColorCell) return hasNoColorRow ? kNoColorCell : kOtherColorCell;
      // From the first column the move goes to the end of the row above: cell 3 leads to 86.
      return cell <= kRows ? cell - 1 + (kColumns - 1) * kRows : cell - kRows;
    case CellMove::kRight:
      if (cell == kNoColorCell) return kFirstColorCell;
      if (cell == kOtherColorCell) return first;
      if (cell == kLastColorCell) return kOtherColorCell;
      // The reverse of the move to the left: cell 86, in row 1 of the last column, leads to cell
      // 3.
      return cell + kRows > kLastColorCell ? row + 2 : cell + kRows;
    case CellMove::kUp:
      if (isRow) return cell == kNoColorCell ? cell : kLastColorCell;
      if (row > 0) return cell - 1;
      return hasNoColorRow ? kNoColorCell : cell;
    case CellMove::kDown:
      if (cell == kOtherColorCell) return cell;
      // The bottom of a column leads to the row for another colour, not to the top of the next
      // column.
      return cell != kNoColorCell && row == kRows - 1 ? kOtherColorCell : cell + 1;
  }
  return cell;
}

// Each part is rounded by itself, so the cells keep whole pixels. Scale 1 gives a swatch of 12 and
// a pitch of 18, scale 1.5 gives 19 and 28. Members are initialised in the order of their
// declaration, so pitch_ must be declared after swatch_ and gap_.
ColorCellLayout::ColorCellLayout(double scale, bool hasNoColorRow)
    : hasNoColorRow_(hasNoColorRow),
      edge_(Round(2 * scale)),
      gap_(Round(6 * scale)),
      swatch_(Round(10 * scale) + 2 * Round(scale)),
      pitch_(swatch_ + gap_) {}

SIZE ColorCellLayout::GetSize() const {
  // The extra row is the one for another colour below the grid.
  return {kColumns * pitch_ + 2 * edge_, GridTop() + (kRows + 1) * pitch_ + edge_};
}

IntRect ColorCellLayout::GetCell(int cell) const {
  const int right = GetSize().cx - edge_;
  if (cell == kNoColorCell) return {edge_, edge_, right, edge_ + pitch_};
  const int bottom = GetSize().cy - edge_;
  if (cell == kOtherColorCell) return {edge_, bottom - pitch_, right, bottom};
  const int left = edge_ + (cell - 1) / kRows * pitch_, top = GridTop() + (cell - 1) % kRows * pitch_;
  return {left, top, left + pitch_, top + pitch_};
}

IntRect ColorCellLayout::GetSwatch(int cell) const {
  const IntRect rect = GetCell(cell);
  // Measured from the right edge, this centres the swatch in a grid cell and puts it at the right
  // end of a wide row.
  const int left = rect.right - pitch_ + gap_ / 2, top = rect.top + gap_ / 2;
  return {left, top, left + swatch_, top + swatch_};
}

int ColorCellLayout::FindCell(IntPoint point) const {
  for (int cell = hasNoColorRow_ ? kNoColorCell : kFirstColorCell; cell <= kOtherColorCell; ++cell)
    if (CGeneralUtils::RectContainsPoint(GetCell(cell), point)) return cell;
  return -1;
}

// Tries the place below the anchor first, then above it, then to its left or right. With an anchor
// from (700, 100) to (800, 120), a size of 240 by 200 and a screen of 900 by 600, the right edge
// would be 940, so the box moves to left 460 and top 100, beside the anchor.
IntRect PlaceBeside(const IntRect& anchor, SIZE size, const IntRect& screen) {
  const int anchorHeight = anchor.bottom - anchor.top;
  int left = anchor.left, top = anchor.bottom;
  if (top + size.cy > screen.bottom) top = (anchor.top > screen.bottom ? screen.bottom : anchor.top) - size.cy;
  if (left + size.cx > screen.right) {
    const bool isBeyond = anchor.left > screen.right;
    left = (isBeyond ? screen.right : anchor.left) - size.cx;
    if (!isBeyond) top -= anchorHeight;
  }
  // Runs after the moves upwards, to bring a box that left the screen at the top back below the
  // anchor.
  if (top < screen.top) top = anchor.bottom < screen.top ? screen.top : anchor.bottom;
  if (left < screen.left) {
    const bool isBeyond = anchor.right < screen.left;
    left = isBeyond ? screen.left : anchor.right;
    if (!isBeyond) top -= anchorHeight;
  }
  return {left, top, left + size.cx, top + size.cy};
}

}  // namespace accessibility_plugin
