// The pop-up with colours to pick from.
#pragma once

#include <optional>

#include "platform/windows/mfc.h"
#include "ui/properties/color_cells.h"

namespace accessibility_plugin {

/// The colour that the user picked, or the decision for none.
struct ColorChoice {
  COLORREF color = RGB(0, 0, 0);
  bool isNone = false;

  bool operator==(const ColorChoice&) const = default;
};

namespace CGeneralUtils {

/// Shows the colours beside the anchor, which is in screen coordinates. Returns what the user picks; empty when he
/// cancels.
std::optional<ColorChoice> ShowColorPanel(HWND parent, const RECT& anchor, const ColorChoice& current, bool offerNone);

}  // namespace CGeneralUtils

/// The pop-up window. It holds the mouse while it is open, so that a click beside it cancels. Its title is the name of
/// the highlighted cell, since the cells are only painted.
class CBV_ColorPanel : public CDialog {
 public:
  CBV_ColorPanel(CWnd* parent, const RECT& anchor, const ColorChoice& current, bool offerNone);

  const ColorChoice& GetChoice() const { return choice_; }
  const ColorCellLayout& GetLayout() const { return layout_; }

 protected:
  bool OnInitDialog() override;
  /// Picks the highlighted cell.
  void OnOK() override;
  bool PreTranslateMessage(MSG* message) override;
  LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
  bool DestroyWindow() override;

 private:
  void Highlight(int cell);
  bool IsInside(IntPoint point) const;
  void Press(IntPoint point);
  void PickOtherColor();

  void Paint(HDC dc);
  void PaintTextRow(HDC dc, int cell, COLORREF color);
  void PaintSwatch(HDC dc, int cell, COLORREF color);

  RECT anchor_;
  ColorChoice choice_;
  bool offersNone_;
  double scale_;
  ColorCellLayout layout_;
  int hotCell_;
  CFont font_;
};

}  // namespace accessibility_plugin
