// Windows with their messages, focus and tab order, the keyboard, the mouse and the cursor.
//
// Everything that has a place on the screen is a window here: the frames and views of the host, the dialogs and
// controls of the UI library, MFC windows. Nothing is shown; a window is a rectangle with a state. A handle is never
// used again: a function that gets a destroyed window, or null, does nothing and answers 0. One thread owns all
// windows.
#pragma once

#include <functional>

#include "platform/windows/types.h"

// Messages
inline constexpr UINT WM_CREATE = 0x0001;
inline constexpr UINT WM_DESTROY = 0x0002;
inline constexpr UINT WM_SIZE = 0x0005;
inline constexpr UINT WM_SETFOCUS = 0x0007;
inline constexpr UINT WM_KILLFOCUS = 0x0008;
inline constexpr UINT WM_ENABLE = 0x000A;
inline constexpr UINT WM_PAINT = 0x000F;
inline constexpr UINT WM_CLOSE = 0x0010;
inline constexpr UINT WM_SHOWWINDOW = 0x0018;
inline constexpr UINT WM_KEYDOWN = 0x0100;
inline constexpr UINT WM_KEYUP = 0x0101;
inline constexpr UINT WM_MOUSEMOVE = 0x0200;
inline constexpr UINT WM_LBUTTONDOWN = 0x0201;
inline constexpr UINT WM_LBUTTONUP = 0x0202;
inline constexpr UINT WM_RBUTTONDOWN = 0x0204;

// Virtual keys. Letters and digits are their ASCII capitals.
inline constexpr int VK_TAB = 9;
inline constexpr int VK_RETURN = 13;
inline constexpr int VK_SHIFT = 16;
inline constexpr int VK_CONTROL = 17;
inline constexpr int VK_MENU = 18;  // Alt
inline constexpr int VK_ESCAPE = 27;
inline constexpr int VK_SPACE = 32;
inline constexpr int VK_LEFT = 37;
inline constexpr int VK_UP = 38;
inline constexpr int VK_RIGHT = 39;
inline constexpr int VK_DOWN = 40;
inline constexpr int VK_DELETE = 46;

// Window styles
inline constexpr DWORD WS_POPUP = 0x80000000;
inline constexpr DWORD WS_CHILD = 0x40000000;
inline constexpr DWORD WS_VISIBLE = 0x10000000;
inline constexpr DWORD WS_DISABLED = 0x08000000;
inline constexpr DWORD WS_CLIPSIBLINGS = 0x04000000;
inline constexpr DWORD WS_BORDER = 0x00800000;
inline constexpr DWORD WS_CAPTION = 0x00C00000;
inline constexpr DWORD WS_TABSTOP = 0x00010000;
/// A window whose children take part in the tab order.
inline constexpr DWORD WS_EX_CONTROLPARENT = 0x00010000;
inline constexpr DWORD WS_EX_LAYOUTRTL = 0x00400000;

struct MSG {
  HWND hwnd = nullptr;
  UINT message = 0;
  WPARAM wParam = 0;
  LPARAM lParam = 0;
  DWORD time = 0;
  POINT pt;
};

constexpr int LOWORD(LPARAM value) { return value & 0xFFFF; }
constexpr int HIWORD(LPARAM value) { return value >> 16 & 0xFFFF; }
constexpr LPARAM MAKELPARAM(int low, int high) {
  return static_cast<LPARAM>(static_cast<uint32_t>((low & 0xFFFF) | (high & 0xFFFF) << 16));
}
constexpr int GET_X_LPARAM(LPARAM value) { return static_cast<int16_t>(value & 0xFFFF); }
constexpr int GET_Y_LPARAM(LPARAM value) { return static_cast<int16_t>(value >> 16 & 0xFFFF); }

namespace windows {

using WindowProcedure = std::function<LRESULT(HWND window, UINT message, WPARAM wParam, LPARAM lParam)>;

struct WindowOptions {
  HWND parent = nullptr;
  /// The place in the parent's client area for WS_CHILD, else on the screen.
  RECT rect;
  DWORD style = 0;
  DWORD extendedStyle = 0;
  /// The procedure of the window; DefWindowProcW when empty.
  WindowProcedure procedure;
};

/// Makes a window and sends it WM_CREATE and WM_SIZE. Null when WM_CREATE is answered with -1. A new child stands
/// behind its siblings in the tab order. The window goes with DestroyWindow or with its parent.
HWND CreateWindow(WindowOptions options);

/// Takes the next message off the queue. When the queue is empty, the message is WM_PAINT for a marked window. False
/// when there is none either.
bool NextMessage(MSG* message);

}  // namespace windows

/// Sends WM_DESTROY to the window and its children, and makes their handles invalid. Drops the focus and the capture
/// when they have it.
bool DestroyWindow(HWND window);
bool IsWindow(HWND window);
LRESULT DefWindowProcW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

/// The window that a child lies in, or the owner of a popup.
HWND GetParent(HWND window);
bool IsChild(HWND parent, HWND window);
/// The window's first child in tab order.
HWND GetTopWindow(HWND window);
/// Makes the window the first child of its parent.
bool BringWindowToTop(HWND window);

bool ShowWindow(HWND window, int command);  // answers whether it was visible
inline constexpr int SW_HIDE = 0;
inline constexpr int SW_SHOWNORMAL = 1;
inline constexpr int SW_SHOWMAXIMIZED = 3;
inline constexpr int SW_SHOW = 5;
/// True when the window and all its parents are visible.
bool IsWindowVisible(HWND window);
bool EnableWindow(HWND window, bool enable);  // answers whether it was disabled
bool IsWindowEnabled(HWND window);

inline constexpr int GWL_STYLE = -16;
inline constexpr int GWL_EXSTYLE = -20;
int32_t GetWindowLongW(HWND window, int index);
/// Changes a value of the window and returns the old one.
int32_t SetWindowLongW(HWND window, int index, int32_t value);

/// The window's place on the screen. A window has no frame: its client area is all of it.
bool GetWindowRect(HWND window, RECT* rect);
/// The window's client area, which begins at (0, 0).
bool GetClientRect(HWND window, RECT* rect);
bool MoveWindow(HWND window, int x, int y, int width, int height, bool repaint);
bool ClientToScreen(HWND window, POINT* point);

/// Marks a part of the window, or all of it, for the next WM_PAINT.
bool InvalidateRect(HWND window, const RECT* rect, bool erase);
/// Sends WM_PAINT now when something is marked.
bool UpdateWindow(HWND window);
/// Locks the window. False while one is locked already. Null unlocks it.
bool LockWindowUpdate(HWND window);

HWND GetFocus();
/// Moves the focus and returns the window that had it. A disabled window does not take it.
HWND SetFocus(HWND window);
/// The next or previous control of the dialog that is a tab stop, visible and enabled. After the last one comes the
/// first. `control` itself when there is no other. For a null control the first or last one.
HWND GetNextDlgTabItem(HWND dialog, HWND control, bool previous);

/// Calls the window's procedure with the message and returns its answer.
LRESULT SendMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
/// Puts the message at the end of the queue.
bool PostMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
LRESULT DispatchMessageW(const MSG* message);

/// A negative number while the key is down.
int16_t GetKeyState(int virtualKey);

bool GetCursorPos(POINT* point);
bool SetCursorPos(int x, int y);
HWND GetCapture();
HWND SetCapture(HWND window);  // answers the window that had it
bool ReleaseCapture();

inline constexpr int IDC_ARROW = 32512;
inline constexpr int IDC_WAIT = 32514;
inline constexpr int IDC_SIZENWSE = 32642;
inline constexpr int IDC_SIZENESW = 32643;
/// Loads a cursor: for a null module one of the system, else one of the module's resources. Null when there is none of
/// that id.
HCURSOR LoadCursorW(HINSTANCE module, int id);
HCURSOR GetCursor();
HCURSOR SetCursor(HCURSOR cursor);  // answers the old one
/// Deletes the cursor. False for a cursor of the system, which stays.
bool DestroyCursor(HCURSOR cursor);

inline constexpr int COLOR_WINDOWTEXT = 8;
inline constexpr int COLOR_HIGHLIGHTTEXT = 14;
COLORREF GetSysColor(int index);

inline constexpr DWORD MONITOR_DEFAULTTONEAREST = 2;
struct MONITORINFO {
  DWORD cbSize = sizeof(MONITORINFO);
  RECT rcMonitor;
  RECT rcWork;
  DWORD dwFlags = 0;
};
/// The monitor. There is only one.
HMONITOR MonitorFromWindow(HWND window, DWORD flags);
bool GetMonitorInfoW(HMONITOR monitor, MONITORINFO* info);
