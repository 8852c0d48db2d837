/*
 * Creates, destroys, shows, moves and measures the windows of a shared table, which callers reach
 * by handle. A handle is looked up with Find on each call, and an unknown one gives false, null or
 * 0. Sending a message runs the window's procedure, which may destroy the window, so state is
 * changed before the message and no pointer is used after it. Positions add up along Container,
 * while destruction follows the children list, which holds owned popups too.
 */
#include <algorithm>
#include <utility>

#include "platform/windows/canvas.h"
#include "platform/windows/desktop.h"
#include "platform/windows/window_table.h"

using namespace windows;

namespace {

// Sums the offsets up to the top-level window: a child at left 10 in a container at left 100
// contributes 110. A popup has no container, so its rect already counts from the screen.
POINT Origin(const Window* window) {
  POINT origin;
  for (; window; window = Find(window->Container())) {
    origin.x += window->rect.left;
    origin.y += window->rect.top;
  }
  return origin;
}

void SendSize(const Window& window) {
  SendMessageW(window.handle, WM_SIZE, 0, MAKELPARAM(window.Width(), window.Height()));
}

bool SetStyle(Window& window, DWORD style, bool on) {
  const bool was = window.style & style;
  window.style = on ? window.style | style : window.style & ~style;
  return was;
}

}  // namespace

HWND windows::CreateWindow(WindowOptions options) {
  auto made = std::make_unique<Window>();
  made->parent = Find(options.parent) ? options.parent : nullptr;
  // An unknown parent became null above, so WS_CHILD without a living parent still makes a
  // top-level window.
  made->isChild = made->parent && options.style & WS_CHILD;
  made->rect = options.rect;
  made->style = options.style;
  made->extendedStyle = options.extendedStyle;
  made->needsPaint = true;
  made->procedure =
      std::make_shared<WindowProcedure>(options.procedure ? std::move(options.procedure) : DefWindowProcW);
  // Add sets the handle and enters the window in its parent's list, so the procedure can already
  // find it during WM_CREATE.
  const HWND handle = Add(std::move(made)).handle;
  if (SendMessageW(handle, WM_CREATE, 0, 0) == -1) DestroyWindow(handle);
  // Looked up again, because WM_CREATE may have ended the window. WM_SIZE may do so too, hence the
  // last check before returning.
  if (const Window* window = Find(handle)) SendSize(*window);
  return IsWindow(handle) ? handle : nullptr;
}

bool DestroyWindow(HWND handle) {
  if (!Find(handle)) return false;
  ReleaseInput(handle);
  if (LockedWindow() == handle) LockWindowUpdate(nullptr);
  // Sent while the window and its children are still in the table, so the procedure can use them a
  // last time.
  SendMessageW(handle, WM_DESTROY, 0, 0);
  // The children are looked up again after each step, since a procedure may destroy windows itself.
  for (const Window* window = Find(handle); window && !window->children.empty(); window = Find(handle))
    DestroyWindow(window->children.front());
  Remove(handle);
  return true;
}

bool IsWindow(HWND handle) { return Find(handle) != nullptr; }

HWND GetParent(HWND handle) {
  const Window* window = Find(handle);
  return window ? window->parent : nullptr;
}

// Climbs until the container is the parent sought or null. With C in B in A, asking for A and C
// stops at B, whose container is A. A window is not its own child.
bool IsChild(HWND parent, HWND handle) {
  const Window* window = Find(handle);
  while (window && window->Container() && window->Container() != parent) window = Find(window->Container());
  return window && window->Container() != nullptr;
}

HWND GetTopWindow(HWND handle) {
  const Window* window = Find(handle);
  if (!window) return nullptr;
  // The front of the list is the top. Owned popups are passed over. Find needs no null check,
  // since Remove also takes a window out of its parent's list.
  for (const HWND child : window->children)
    if (Find(child)->isChild) return child;
  return nullptr;
}

bool BringWindowToTop(HWND handle) {
  const Window* window = Find(handle);
  Window* parent = window ? Find(window->parent) : nullptr;
  if (!parent) return false;
  // Erased first, so that the handle stands in the list only once.
  std::erase(parent->children, handle);
  parent->children.insert(parent->children.begin(), handle);
  return true;
}

bool ShowWindow(HWND handle, int command) {
  Window* window = Find(handle);
  if (!window) return false;
  const bool show = command != SW_HIDE;
  const bool was = SetStyle(*window, WS_VISIBLE, show);
  if (was == show) return was;
  // Input is released before the procedure hears of the hiding, so a hidden window keeps neither
  // focus nor capture.
  if (!show) ReleaseInput(handle);
  SendMessageW(handle, WM_SHOWWINDOW, show, 0);
  return was;
}

bool IsWindowVisible(HWND handle) {
  const Window* window = Find(handle);
  // Without this check an unknown handle would skip the loop as null and count as visible.
  if (!window) return false;
  while (window && window->style & WS_VISIBLE) window = Find(window->Container());
  return !window;
}

bool EnableWindow(HWND handle, bool enable) {
  Window* window = Find(handle);
  if (!window) return false;
  const bool wasDisabled = SetStyle(*window, WS_DISABLED, !enable);
  // The two flags have opposite senses, so unequal means unchanged: a window that was not disabled
  // and is enabled again returns here without a message.
  if (wasDisabled != enable) return wasDisabled;
  if (!enable) ReleaseInput(handle);
  SendMessageW(handle, WM_ENABLE, enable, 0);
  return wasDisabled;
}

bool IsWindowEnabled(HWND handle) {
  const Window* window = Find(handle);
  return window && !(window->style & WS_DISABLED);
}

int32_t GetWindowLongW(HWND handle, int index) {
  const Window* window = Find(handle);
  if (!window) return 0;
  return static_cast<int32_t>(index == GWL_STYLE ? window->style : index == GWL_EXSTYLE ? window->extendedStyle : 0);
}

// Only stores the value: no message is sent, and isChild stays as it was set at creation, whatever
// WS_CHILD says now.
int32_t SetWindowLongW(HWND handle, int index, int32_t value) {
  Window* window = Find(handle);
  if (!window || (index != GWL_STYLE && index != GWL_EXSTYLE)) return 0;
  DWORD& place = index == GWL_STYLE ? window->style : window->extendedStyle;
  return static_cast<int32_t>(std::exchange(place, static_cast<DWORD>(value)));
}

bool GetWindowRect(HWND handle, RECT* rect) {
  const Window* window = Find(handle);
  if (!window || !rect) return false;
  const POINT origin = Origin(window);
  *rect = {origin.x, origin.y, origin.x + window->Width(), origin.y + window->Height()};
  return true;
}

bool GetClientRect(HWND handle, RECT* rect) {
  const Window* window = Find(handle);
  if (!window || !rect) return false;
  *rect = {0, 0, window->Width(), window->Height()};
  return true;
}

bool MoveWindow(HWND handle, int x, int y, int width, int height, bool repaint) {
  Window* window = Find(handle);
  if (!window) return false;
  const bool isResized = width != window->Width() || height != window->Height();
  window->rect = {x, y, x + std::max(width, 0), y + std::max(height, 0)};
  // A paint that is already due stays due when repaint is false.
  window->needsPaint |= repaint;
  if (isResized) {
    // Dropped before WM_SIZE, so that a procedure which draws in answer gets a picture of the new
    // size.
    window->picture.reset();
    SendSize(*window);
  }
  return true;
}

bool ClientToScreen(HWND handle, POINT* point) {
  const Window* window = Find(handle);
  if (!window || !point) return false;
  const POINT origin = Origin(window);
  point->x += origin.x;
  point->y += origin.y;
  return true;
}

cairo_surface_t* windows::PictureOf(HWND handle) {
  Window* window = Find(handle);
  if (!window) return nullptr;
  // Made on first use. A failed attempt stores nothing, so the next call tries again. The window
  // keeps the picture, and resizing or removing it ends the pointer returned here.
  if (!window->picture) {
    cairo_surface_t* picture = Bitmap::NewPicture(window->Width(), window->Height());
    if (picture) window->picture = std::make_unique<Bitmap>(picture, DrawingObject::Ownership::kSystem);
  }
  return window->picture ? window->picture->picture : nullptr;
}
