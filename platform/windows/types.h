// The handles and plain values of the Windows services.
//
// The functions of this folder have the names, the order of arguments and the behaviour that Windows documents for
// them, as far as they are called here. Yes-or-no answers are `bool`, text is `char16_t`, resource ids are plain ints.
#pragma once

#include <cstdint>

#include "platform/interface/types.h"

using UINT = uint32_t;
using DWORD = uint32_t;
using WPARAM = uintptr_t;
using LPARAM = intptr_t;
using LRESULT = intptr_t;

using HWND = QN_Window*;
using RECT = IntRect;
using POINT = IntPoint;

struct SIZE {
  int32_t cx = 0;
  int32_t cy = 0;
};

/// A colour as 0x00BBGGRR. The top byte is ignored.
using COLORREF = uint32_t;

constexpr COLORREF RGB(int red, int green, int blue) {
  return static_cast<COLORREF>((red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16);
}

// Pens, brushes, fonts, bitmaps and regions have one kind of handle, so that SelectObject can return what it takes.
struct GdiObject;
using HGDIOBJ = GdiObject*;
using HPEN = GdiObject*;
using HBRUSH = GdiObject*;
using HFONT = GdiObject*;
using HBITMAP = GdiObject*;
using HRGN = GdiObject*;

struct Cursor;
using HCURSOR = Cursor*;

struct HMONITOR__;
using HMONITOR = HMONITOR__*;

/// A module with resources of its own.
struct HINSTANCE__;
using HINSTANCE = HINSTANCE__*;
