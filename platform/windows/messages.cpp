/*
 * Holds the queue of posted messages and carries messages to the procedures of their windows.
 * PostMessageW appends, NextMessage takes from the front, and DispatchMessageW hands over through
 * SendMessageW. WM_PAINT is not queued by InvalidateRect: a flag on the window stands for it, so
 * many invalidations give one paint. The queue and the lock are shared without a mutex, so all
 * calls belong on one thread.
 */
#include <deque>

#include "platform/windows/desktop.h"
#include "platform/windows/window_table.h"

using namespace windows;

namespace {

std::deque<MSG>& Queue() {
  static std::deque<MSG> queue;
  return queue;
}

HWND locked = nullptr;

}  // namespace

LRESULT SendMessageW(HWND handle, UINT message, WPARAM wParam, LPARAM lParam) {
  const Window* window = Find(handle);
  // A message may outlive its window in the queue; it then ends here.
  if (!window) return 0;
  // Holds the procedure, since it may destroy its window.
  const std::shared_ptr<const WindowProcedure> procedure = window->procedure;
  return (*procedure)(handle, message, wParam, lParam);
}

bool PostMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
  if (window && !IsWindow(window)) return false;
  MSG posted{window, message, wParam, lParam, 0, {}};
  GetCursorPos(&posted.pt);
  Queue().push_back(posted);
  return true;
}

bool windows::NextMessage(MSG* message) {
  if (!Queue().empty()) {
    *message = Queue().front();
    Queue().pop_front();
    return true;
  }
  for (const HWND handle : AllWindows()) {
    Window* window = Find(handle);
    // A hidden window keeps its mark and is painted once it is visible.
    if (!window->needsPaint || !IsWindowVisible(handle)) continue;
    window->needsPaint = false;
    *message = {};
    message->hwnd = handle;
    message->message = WM_PAINT;
    return true;
  }
  return false;
}

LRESULT DispatchMessageW(const MSG* message) {
  return SendMessageW(message->hwnd, message->message, message->wParam, message->lParam);
}

LRESULT DefWindowProcW(HWND window, UINT message, WPARAM, LPARAM) {
  if (message == WM_CLOSE) DestroyWindow(window);
  return 0;
}

bool InvalidateRect(HWND handle, const RECT*, bool) {
  Window* window = Find(handle);
  if (window) window->needsPaint = true;
  return window;
}

bool UpdateWindow(HWND handle) {
  Window* window = Find(handle);
  if (!window) return false;
  if (!window->needsPaint || !IsWindowVisible(handle)) return true;
  // Cleared before the call, so that an InvalidateRect from inside the handler still counts for
  // the next paint.
  window->needsPaint = false;
  SendMessageW(handle, WM_PAINT, 0, 0);
  return true;
}

bool LockWindowUpdate(HWND window) {
  // A second lock fails even for the window that is locked already.
  if (window && (locked || !IsWindow(window))) return false;
  locked = window;
  return true;
}

HWND windows::LockedWindow() { return locked; }
