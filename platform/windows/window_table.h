// All windows, by handle.
//
// A window knows its children: those that lie in it (WS_CHILD) and the popups that it owns. Top-level windows are the
// children of null. Handles are counted up and never used again.
#pragma once

#include <memory>
#include <vector>

#include "platform/windows/drawing_objects.h"
#include "platform/windows/user.h"

namespace windows {

struct Window {
  HWND handle;
  HWND parent;
  /// True when the window lies in its parent. A popup is only owned by it.
  bool isChild;
  RECT rect;
  DWORD style;
  DWORD extendedStyle;
  std::shared_ptr<const WindowProcedure> procedure;
  std::vector<HWND> children;
  bool needsPaint = false;
  /// What was drawn on the window; made by the first device context.
  std::unique_ptr<Bitmap> picture;

  int Width() const { return rect.right - rect.left; }
  int Height() const { return rect.bottom - rect.top; }
  /// The window that this one lies in; null for a top-level window.
  HWND Container() const { return isChild ? parent : nullptr; }
};

/// The window of a handle. Null for null and for a destroyed window.
Window* Find(HWND window);

Window& Add(std::unique_ptr<Window> window);
void Remove(HWND window);

/// All windows that exist, oldest first.
std::vector<HWND> AllWindows();

/// Drops the focus and the mouse capture when they are in the window or below it.
void ReleaseInput(HWND window);

}  // namespace windows
