/*
 * Shows a modal grid of colours that is painted by hand and driven by mouse and keyboard. Moves
 * and arrow keys only change hotCell_ through Highlight; a click, the space bar or OK ends in
 * Press, which accepts the highlighted cell alone. The result waits in choice_ until
 * ShowColorPanel reads it after the dialog has closed with IDOK. The mouse is captured from
 * OnInitDialog to DestroyWindow, so clicks outside the window arrive here too.
 */
#include "ui/properties/color_panel.h"

#include <map>

#include "common/drawing/gdi_scope.h"
#include "common/drawing/page_views.h"
#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/color_dialog.h"
#include "ui/properties/custom_colors.h"

namespace accessibility_plugin {

namespace {

constexpr int kDialogTemplate = 182;
constexpr COLORREF kHighlight = RGB(159, 170, 242);
constexpr COLORREF kBlack = RGB(0, 0, 0);
constexpr COLORREF kRed = RGB(255, 0, 0);

// Takes 96 dots per inch as scale 1, so a screen with 144 gives 1.5. The device context of the
// screen must be released again.
double GetScreenScale() {
  const HDC screen = GetDC(nullptr);
  const double scale = GetDeviceCaps(screen, LOGPIXELSY) / 96.0;
  ReleaseDC(nullptr, screen);
  return scale;
}

// A negative height asks for the height of the characters instead of the line: scale 1.5 gives
// -18. The caller owns the font; OnInitDialog hands it to font_.
HFONT MakeFont(double scale) {
  constexpr int kHeight = 12, kNormalWeight = 400, kSansSerif = 32;
  const LOGFONTW& font = *AppGetUIFont();
  return CreateFontW(static_cast<int>(-kHeight * scale), 0, 0, 0, kNormalWeight, 0, 0, 0, font.lfCharSet, 0, 0, 0,
                     kSansSerif, font.lfFaceName);
}

std::u16string GetCellName(int cell) {
  if (cell == kNoColorCell) return Translate(u"IDS_COLORPANEL_NOCOLOR");
  if (cell == kOtherColorCell) return Translate(u"IDS_COLORPANEL_OTHERCOLOR");
  // A COLORREF holds red in its lowest byte, then green, then blue. For kHighlight, index 1 shifts
  // by 8 bits and the mask leaves the green value, 170.
  const auto channel = [color = GetCellColor(cell)](int index) { return static_cast<int>(color >> 8 * index & 0xFF); };
  return FormatWString(Translate(u"IDS_COLORPANEL_RGB").c_str(), channel(0), channel(1), channel(2));
}

void CrossOut(HDC dc, const IntRect& swatch) {
  // Declared before the selection, so that the pen is deselected before it is deleted.
  const OwnedObject red(CreatePen(PS_SOLID, 3, kRed));
  const SelectedObject pen(dc, red);
  MoveToEx(dc, swatch.left + 1, swatch.bottom - 2, nullptr);
  LineTo(dc, swatch.right - 3, swatch.top + 2);
}

}  // namespace

std::optional<ColorChoice> CGeneralUtils::ShowColorPanel(HWND parent, const RECT& anchor, const ColorChoice& current,
                                                         bool offerNone) {
  AFX_MAINTAIN_STATE2 state;
  CBV_ColorPanel panel(CWnd::FromHandle(parent), anchor, current, offerNone);
  if (panel.DoModal() != IDOK) return std::nullopt;
  return panel.GetChoice();
}

// Members are initialised in the order of their declaration, so scale_ has to stay before layout_
// in the class. A current choice of none starts on its own cell only when that row is offered;
// otherwise its colour is looked up.
CBV_ColorPanel::CBV_ColorPanel(CWnd* parent, const RECT& anchor, const ColorChoice& current, bool offerNone)
    : CDialog(kDialogTemplate, parent),
      anchor_(anchor),
      choice_(current),
      offersNone_(offerNone),
      scale_(GetScreenScale()),
      layout_(scale_, offerNone),
      hotCell_(current.isNone && offerNone ? kNoColorCell : FindCellOfColor(current.color)) {}

bool CBV_ColorPanel::OnInitDialog() {
  font_.Attach(MakeFont(scale_));
  MONITORINFO monitor;
  GetMonitorInfoW(MonitorFromWindow(m_hWnd, MONITOR_DEFAULTTONEAREST), &monitor);
  const IntRect place = PlaceBeside(anchor_, layout_.GetSize(), monitor.rcWork);
  MoveWindow(m_hWnd, place.left, place.top, place.right - place.left, place.bottom - place.top, true);
  // Set here because Highlight does nothing for the cell that is already highlighted.
  SetWindowTextW(GetCellName(hotCell_).c_str());
  SetCapture(m_hWnd);
  return true;
}

bool CBV_ColorPanel::DestroyWindow() {
  // Releases the mouse only if this window still holds it, so that a capture by another window
  // stays.
  if (m_hWnd && GetCapture() == m_hWnd) ReleaseCapture();
  font_.DeleteObject();
  return CDialog::DestroyWindow();
}

LRESULT CBV_ColorPanel::WindowProc(UINT message, WPARAM wParam, LPARAM lParam) {
  // The macros keep the sign, which matters because a captured mouse reports negative coordinates
  // left of or above the window. Only the mouse messages use the point.
  const IntPoint point{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
  switch (message) {
    case WM_PAINT: {
      const HDC dc = GetDC(m_hWnd);
      Paint(dc);
      ReleaseDC(m_hWnd, dc);
      break;
    }
    case WM_MOUSEMOVE:
      // Another window may have taken the capture, so the next move takes it back.
      if (GetCapture() != m_hWnd) SetCapture(m_hWnd);
      SetCursor(LoadCursorW(nullptr, IDC_ARROW));
      // Beside the cells the result is -1, and the last highlight stays.
      if (const int cell = layout_.FindCell(point); cell >= 0) Highlight(cell);
      return 0;
    case WM_LBUTTONDOWN:
      Press(point);
      return 0;
    case WM_RBUTTONDOWN:
      if (!IsInside(point)) OnCancel();
      return 0;
  }
  return CDialog::WindowProc(message, wParam, lParam);
}

// Handles the arrows and the space bar before the dialog's own keyboard handling sees them. Other
// keys go on to CDialog.
bool CBV_ColorPanel::PreTranslateMessage(MSG* message) {
  static const std::map<WPARAM, CellMove> kMoves = {
      {VK_LEFT, CellMove::kLeft}, {VK_RIGHT, CellMove::kRight}, {VK_UP, CellMove::kUp}, {VK_DOWN, CellMove::kDown}};
  if (message->message == WM_KEYDOWN) {
    if (message->wParam == VK_SPACE) {
      OnOK();
      return true;
    }
    if (const auto move = kMoves.find(message->wParam); move != kMoves.end()) {
      Highlight(MoveFromCell(hotCell_, move->second, offersNone_));
      return true;
    }
  }
  return CDialog::PreTranslateMessage(message);
}

void CBV_ColorPanel::Highlight(int cell) {
  if (cell == hotCell_) return;
  // Both cells are marked for repainting while hotCell_ still names the old one.
  for (const RECT& rect : {layout_.GetCell(hotCell_), layout_.GetCell(cell)}) InvalidateRect(m_hWnd, &rect, true);
  hotCell_ = cell;
  SetWindowTextW(GetCellName(cell).c_str());
}

// Presses the centre of the highlighted cell, so that keyboard and mouse share one path. A cell
// from 10 to 30 is pressed at 20.
void CBV_ColorPanel::OnOK() {
  const IntRect cell = layout_.GetCell(hotCell_);
  Press({(cell.left + cell.right) / 2, (cell.top + cell.bottom) / 2});
}

bool CBV_ColorPanel::IsInside(IntPoint point) const {
  RECT client;
  GetClientRect(m_hWnd, &client);
  return CGeneralUtils::RectContainsPoint(client, point);
}

void CBV_ColorPanel::Press(IntPoint point) {
  if (!IsInside(point)) return OnCancel();
  const int cell = layout_.FindCell(point);
  // A click between the cells gives -1, which matches no highlighted cell and leaves the window
  // open.
  if (cell != hotCell_) return;
  if (cell == kOtherColorCell) return PickOtherColor();
  choice_ = {GetCellColor(cell), cell == kNoColorCell};
  EndDialog(IDOK);
}

// Closes the panel with the result of the colour dialog, so cancelling there cancels here too and
// leaves choice_ as it was. The custom colours are saved in either case.
void CBV_ColorPanel::PickOtherColor() {
  CustomColors custom = LoadColorPanelCustomColors();
  CColorDialog dialog(choice_.color, CC_FULLOPEN, this);
  // The dialog reads and writes this array through the pointer, so `custom` must outlive DoModal.
  dialog.m_cc.lpCustColors = custom.data();
  const int result = static_cast<int>(dialog.DoModal());
  if (result == IDOK) choice_ = {dialog.GetColor(), false};
  SaveColorPanelCustomColors(custom);
  EndDialog(result);
}

// Paints from back to front: the white ground, the highlight, then swatches and text. Any other
// order would cover the cells.
void CBV_ColorPanel::Paint(HDC dc) {
  RECT client;
  GetClientRect(m_hWnd, &client);
  FillRect(dc, &client, GetStockObject(WHITE_BRUSH));
  const OwnedObject highlight(CreateSolidBrush(kHighlight));
  const RECT hot = layout_.GetCell(hotCell_);
  FillRect(dc, &hot, highlight);

  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, kBlack);
  const SelectedObject font(dc, font_);
  // Adding 0.5 rounds the width to the nearest pixel: scale 1.25 gives 1, scale 1.5 gives 2. The
  // pen stays selected for every swatch below.
  const OwnedObject frame(CreatePen(PS_SOLID, static_cast<int>(scale_ + 0.5), kBlack));
  const SelectedObject pen(dc, frame);
  for (int cell = kFirstColorCell; cell <= kLastColorCell; ++cell) PaintSwatch(dc, cell, GetCellColor(cell));
  // This swatch shows the current choice, even if the grid has the same colour.
  PaintTextRow(dc, kOtherColorCell, choice_.color);
  if (offersNone_) {
    PaintTextRow(dc, kNoColorCell, GetCellColor(kNoColorCell));
    const IntRect swatch = layout_.GetSwatch(kNoColorCell);
    CrossOut(dc, swatch);
    // Draws the frame once more, since the stroke has run over it.
    const SelectedObject hollow(dc, GetStockObject(NULL_BRUSH));
    Rectangle(dc, swatch.left, swatch.top, swatch.right, swatch.bottom);
  }
}

void CBV_ColorPanel::PaintTextRow(HDC dc, int cell, COLORREF color) {
  // A copy that can be changed, since DrawTextW takes a pointer to a writable rectangle.
  RECT row = layout_.GetCell(cell);
  DrawTextW(dc, GetCellName(cell).c_str(), -1, &row, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
  PaintSwatch(dc, cell, color);
}

// Fills with its own brush but draws the frame with whatever pen is selected, so Paint must select
// one first.
void CBV_ColorPanel::PaintSwatch(HDC dc, int cell, COLORREF color) {
  const OwnedObject fill(CreateSolidBrush(color));
  const SelectedObject brush(dc, fill);
  const IntRect swatch = layout_.GetSwatch(cell);
  Rectangle(dc, swatch.left, swatch.top, swatch.right, swatch.bottom);
}

}  // namespace accessibility_plugin
