/*
 * Keeps which window has the keyboard focus and which has the mouse capture, and finds the next
 * tab stop in a dialog. Both handles are shared by the whole process. ReleaseInput clears them for
 * a window and all that lies inside it, so it has to run before such a window goes, or they would
 * keep naming it.
 */
#include <algorithm>
#include <utility>

#include "platform/windows/window_table.h"

using namespace windows;

namespace {

HWND focus = nullptr;
HWND capture = nullptr;

bool IsInside(HWND window, HWND outer) { return window && (window == outer || IsChild(outer, window)); }

// Walks outward through the containers and stops at the first disabled window, so that a control
// in a disabled dialog is refused too.
bool CanTakeFocus(const Window* window) {
  while (window && !(window->style & WS_DISABLED)) window = Find(window->Container());
  return !window;
}

bool IsOpen(const Window& window) { return window.style & WS_VISIBLE && !(window.style & WS_DISABLED); }

/// The dialog's controls in tab order. Those in a control parent follow it.
std::vector<HWND> Controls(HWND dialog) {
  std::vector<HWND> controls;
  std::vector<HWND> waiting;
  const auto wait = [&](const Window& window) {
    // The list is read from its back, so children go in reversed: a, b, c is stored as c, b, a,
    // and a comes out first.
    waiting.insert(waiting.end(), window.children.rbegin(), window.children.rend());
  };
  if (const Window* window = Find(dialog)) wait(*window);
  while (!waiting.empty()) {
    const Window& control = *Find(waiting.back());
    waiting.pop_back();
    if (!control.isChild) continue;
    controls.push_back(control.handle);
    if (control.extendedStyle & WS_EX_CONTROLPARENT && IsOpen(control)) wait(control);
  }
  return controls;
}

bool IsTabStop(HWND handle) {
  const Window& window = *Find(handle);
  return window.style & WS_TABSTOP && IsOpen(window);
}

}  // namespace

HWND GetFocus() { return focus; }

HWND SetFocus(HWND window) {
  if (window && (!IsWindow(window) || !CanTakeFocus(Find(window)))) return nullptr;
  if (window == focus) return focus;
  // Stored before the messages go out, so that a handler that asks for the focus or moves it finds
  // the new state.
  const HWND before = std::exchange(focus, window);
  SendMessageW(before, WM_KILLFOCUS, reinterpret_cast<WPARAM>(window), 0);
  // The window may have lost the focus again, since the former one may have moved it on.
  if (focus == window) SendMessageW(window, WM_SETFOCUS, reinterpret_cast<WPARAM>(before), 0);
  return before;
}

HWND GetNextDlgTabItem(HWND dialog, HWND control, bool previous) {
  std::vector<HWND> controls = Controls(dialog);
  if (previous) std::reverse(controls.begin(), controls.end());
  // When `control` is a part of another control, the search begins at that one.
  auto from = std::find(controls.begin(), controls.end(), control);
  for (HWND outer = control; from == controls.end() && outer; outer = GetParent(outer))
    from = std::find(controls.begin(), controls.end(), outer);
  // Puts the start last: from b in a, b, c the order becomes c, a, b. The search thus wraps round.
  if (from != controls.end()) std::rotate(controls.begin(), from + 1, controls.end());
  const auto next = std::find_if(controls.begin(), controls.end(), IsTabStop);
  return next == controls.end() ? control : *next;
}

HWND GetCapture() { return capture; }

HWND SetCapture(HWND window) { return std::exchange(capture, IsWindow(window) ? window : nullptr); }

bool ReleaseCapture() {
  capture = nullptr;
  return true;
}

void windows::ReleaseInput(HWND window) {
  if (IsInside(capture, window)) ReleaseCapture();
  // Goes through SetFocus, so that WM_KILLFOCUS is still sent.
  if (IsInside(focus, window)) SetFocus(nullptr);
}
