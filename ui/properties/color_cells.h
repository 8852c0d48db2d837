// The cells of the colour picker: 91 colours in 13 columns, a row for no colour above them, and below them one for all
// other colours. Cells are numbered down the columns, the rows first and last.
#pragma once

#include "platform/windows/types.h"

namespace accessibility_plugin {

inline constexpr int kNoColorCell = 0;
inline constexpr int kFirstColorCell = 1;
inline constexpr int kLastColorCell = 91;
inline constexpr int kOtherColorCell = 92;

/// The colour of the cell; white for the cell without a colour.
COLORREF GetCellColor(int cell);
/// The first cell of that colour; the one for other colours when there is none.
int FindCellOfColor(COLORREF color);

enum class CellMove { kLeft, kRight, kUp, kDown };
/// The cell to which a key moves. Left and right go through the cells in reading order, round the ends; up and down
/// stay in the column.
int MoveFromCell(int cell, CellMove move, bool hasNoColorRow);

/// Where the cells lie in the picker's window.
class ColorCellLayout {
 public:
  /// `scale` is the scale of the screen.
  ColorCellLayout(double scale, bool hasNoColorRow);

  SIZE GetSize() const;
  IntRect GetCell(int cell) const;
  /// The coloured square in the cell.
  IntRect GetSwatch(int cell) const;
  /// The cell at the point; -1 beside the cells.
  int FindCell(IntPoint point) const;

 private:
  int GridTop() const { return edge_ + (hasNoColorRow_ ? pitch_ : 0); }

  bool hasNoColorRow_;
  int edge_;
  int gap_;
  int swatch_;
  int pitch_;
};

/// The place of a window of that size below the anchor, or beside it where the screen ends.
IntRect PlaceBeside(const IntRect& anchor, SIZE size, const IntRect& screen);

}  // namespace accessibility_plugin
