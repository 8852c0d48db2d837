// Drawing on device contexts: pens, brushes, fonts, bitmaps and regions.
//
// A context draws on a real picture: that of a window, or the bitmap selected into a memory context. Lines and frames
// are drawn without smoothing, pixel for pixel; text is smoothed. Contexts and objects belong to whoever makes them and
// are counted (`desktop.h`), so that a leak shows.
#pragma once

#include "platform/windows/types.h"

/// The context of the window's picture; for null, that of the whole screen. Give it back with ReleaseDC.
HDC GetDC(HWND window);
int ReleaseDC(HWND window, HDC dc);
/// Makes a memory context. It holds a bitmap of one pixel until another one is selected.
HDC CreateCompatibleDC(HDC dc);
bool DeleteDC(HDC dc);

inline constexpr int LOGPIXELSX = 88;
inline constexpr int LOGPIXELSY = 90;
int GetDeviceCaps(HDC dc, int index);

/// Selects the object and returns the one of the same kind that was selected before. Null for a bitmap that is selected
/// elsewhere.
HGDIOBJ SelectObject(HDC dc, HGDIOBJ object);
/// Deletes the object. False when it is still selected or was deleted before. Stock objects stay.
bool DeleteObject(HGDIOBJ object);

inline constexpr int WHITE_BRUSH = 0;
inline constexpr int BLACK_BRUSH = 4;
inline constexpr int NULL_BRUSH = 5;
inline constexpr int BLACK_PEN = 7;
inline constexpr int SYSTEM_FONT = 13;
inline constexpr int DEFAULT_GUI_FONT = 17;
/// Null for an unknown index.
HGDIOBJ GetStockObject(int index);

inline constexpr int PS_SOLID = 0;
inline constexpr int PS_NULL = 5;
HPEN CreatePen(int style, int width, COLORREF color);
HBRUSH CreateSolidBrush(COLORREF color);
/// Makes a black bitmap; null for a width or height below 1.
HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height);

struct LOGFONTW {
  /// The size of the letters when negative, the height of a line when positive.
  int32_t lfHeight = 0;
  int32_t lfWidth = 0;
  int32_t lfEscapement = 0;
  int32_t lfOrientation = 0;
  int32_t lfWeight = 400;
  uint8_t lfItalic = 0;
  uint8_t lfUnderline = 0;
  uint8_t lfStrikeOut = 0;
  uint8_t lfCharSet = 1;
  uint8_t lfOutPrecision = 0;
  uint8_t lfClipPrecision = 0;
  uint8_t lfQuality = 0;
  uint8_t lfPitchAndFamily = 0;
  char16_t lfFaceName[32] = {};
};
/// Makes a font. Every face is drawn with the one installed font, so that texts measure the same everywhere.
HFONT CreateFontW(int height, int width, int escapement, int orientation, int weight, DWORD italic, DWORD underline,
                  DWORD strikeOut, DWORD charSet, DWORD outPrecision, DWORD clipPrecision, DWORD quality,
                  DWORD pitchAndFamily, const char16_t* face);

/// Sets the point where the next line begins, and writes the former one into `previous`, which may be null.
bool MoveToEx(HDC dc, int x, int y, POINT* previous);
/// Draws a line up to the point, which itself stays free.
bool LineTo(HDC dc, int x, int y);
/// Draws a rectangle that is framed with the pen and filled with the brush. The right and the lower side lie outside.
bool Rectangle(HDC dc, int left, int top, int right, int bottom);
int FrameRect(HDC dc, const RECT* rect, HBRUSH brush);
int FillRect(HDC dc, const RECT* rect, HBRUSH brush);

inline constexpr uint8_t AC_SRC_OVER = 0;
struct BLENDFUNCTION {
  uint8_t BlendOp = AC_SRC_OVER;
  uint8_t BlendFlags = 0;
  uint8_t SourceConstantAlpha = 255;
  uint8_t AlphaFormat = 0;
};
bool AlphaBlend(HDC target, int x, int y, int width, int height, HDC source, int sourceX, int sourceY, int sourceWidth,
                int sourceHeight, BLENDFUNCTION blend);

inline constexpr int TRANSPARENT = 1;
inline constexpr int OPAQUE = 2;
int SetBkMode(HDC dc, int mode);
COLORREF SetTextColor(HDC dc, COLORREF color);  // answers the old one
bool GetTextExtentPoint32W(HDC dc, const char16_t* text, int length, SIZE* size);

inline constexpr UINT DT_CENTER = 0x0001;
inline constexpr UINT DT_VCENTER = 0x0004;
inline constexpr UINT DT_SINGLELINE = 0x0020;
inline constexpr UINT DT_NOPREFIX = 0x0800;
/// Draws one line of text at the upper left, unless DT_CENTER or DT_VCENTER is set. The `length` -1 stands for the text
/// up to its NUL. Returns the height.
int DrawTextW(HDC dc, const char16_t* text, int length, RECT* rect, UINT format);

// Regions. The answers of CombineRgn are 1 for an empty region, 2 for one rectangle, 3 for several and 0 for a failure.
inline constexpr int RGN_AND = 1;
inline constexpr int RGN_OR = 2;
inline constexpr int RGN_XOR = 3;
inline constexpr int RGN_DIFF = 4;
inline constexpr int RGN_COPY = 5;
HRGN CreateRectRgn(int left, int top, int right, int bottom);
HRGN CreateEllipticRgn(int left, int top, int right, int bottom);
/// Stores the result in `target`, an existing region that may be one of the others.
int CombineRgn(HRGN target, HRGN first, HRGN second, int mode);
bool EqualRgn(HRGN first, HRGN second);
int GetRgnBox(HRGN region, RECT* box);
bool PtInRegion(HRGN region, int x, int y);
