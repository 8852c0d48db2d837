/*
 * Turns what a person does with mouse and keys into window messages for the editor. A mouse move
 * goes from page space through the page view's matrix to a point in the view's window, and the
 * cursor is put there before the message is sent. A key goes to the dialog around the focus if
 * there is one, else to the focused window or the active document's view. Waiting messages are
 * handled before each of these, so that positions and focus are current.
 */
#include "platform/host/application/moves.h"

#include <algorithm>
#include <cmath>

#include "platform/kivra/key_codes.h"
#include "platform/kivra/person.h"
#include "platform/windows/desktop.h"
#include "platform/windows/window_table.h"

namespace host {
namespace {

void SendMouse(uint32_t message, QN_PageView& pageView, float x, float y) {
  Moves::Paint();
  // The point is mapped as a box without extent, so its left and bottom edges are the point
  // itself. Rounding takes 10.6 to pixel 11, where a plain cast would give 10.
  const FloatRect device = pageView.ToDevice().Box({x, y, x, y});
  const IntPoint point{static_cast<int>(std::lround(device.left)), static_cast<int>(std::lround(device.bottom))};
  const HWND window = pageView.view->Window();
  IntPoint screen = point;
  ClientToScreen(window, &screen);
  SetCursorPos(screen.x, screen.y);
  Application::Get().Send({.hwnd = window, .message = message, .lParam = MAKELPARAM(point.x, point.y), .pt = screen});
}

bool LiesBehindActiveDocument(HWND window) {
  const Application& application = Application::Get();
  return std::ranges::any_of(application.Documents(), [&](QN_Document* document) {
    return document != application.ActiveDocument() && IsChild(document->Frame(), window);
  });
}

}  // namespace

void Moves::Paint() { Application::Get().HandleMessages(); }

void Moves::MoveTo(QN_PageView& pageView, float x, float y) { SendMouse(WM_MOUSEMOVE, pageView, x, y); }

void Moves::PressButton(QN_PageView& pageView, float x, float y) { SendMouse(WM_LBUTTONDOWN, pageView, x, y); }

void Moves::ReleaseButton(QN_PageView& pageView, float x, float y) { SendMouse(WM_LBUTTONUP, pageView, x, y); }

void Moves::Click(QN_PageView& pageView, float x, float y) {
  PressButton(pageView, x, y);
  ReleaseButton(pageView, x, y);
}

void Moves::RightClick(QN_PageView& pageView, float x, float y) { SendMouse(WM_RBUTTONDOWN, pageView, x, y); }

void Moves::Drag(QN_PageView& pageView, FloatPoint from, FloatPoint to) {
  PressButton(pageView, from.x, from.y);
  // The stop halfway gives two moves with the button down: a drag from x = 100 to 200 passes 150.
  MoveTo(pageView, (from.x + to.x) / 2, (from.y + to.y) / 2);
  MoveTo(pageView, to.x, to.y);
  ReleaseButton(pageView, to.x, to.y);
}

void Moves::PressKey(int virtualKey, uint32_t modifiers) {
  Paint();
  Application& application = Application::Get();
  HWND window = GetFocus();
  // The focus may still be in a hidden window or in another document's frame, where nobody could
  // type. Null then leads to the active document's view below.
  if (!IsWindowVisible(window) || LiesBehindActiveDocument(window)) window = nullptr;
  if (Kivra::Dialog* dialog = Kivra::Dialog::Around(window)) {
    const bool isDone = Kivra::Person(*dialog).Press(Kivra::KeyOfVirtualKey(virtualKey), modifiers);
    // A Tab that the dialog has no use for is offered to the shown panel.
    if (!isDone && virtualKey == VK_TAB && application.ActiveDocument())
      application.ActiveDocument()->Panels().PressTab(modifiers & Kivra::kModifierShift);
    return;
  }
  if (!window && application.ActiveDocument()) window = application.ActiveDocument()->View().Window();
  // Lives until the method returns, so the modifiers are down for both messages and are released
  // after them.
  const HeldKeys held(modifiers);
  application.Send({.hwnd = window, .message = WM_KEYDOWN, .wParam = static_cast<WPARAM>(virtualKey), .pt = {}});
  application.Send({.hwnd = window, .message = WM_KEYUP, .wParam = static_cast<WPARAM>(virtualKey), .pt = {}});
}

std::vector<Kivra::Dialog*> Moves::ShownDialogs() {
  std::vector<Kivra::Dialog*> dialogs;
  for (const HWND window : windows::AllWindows()) {
    auto* dialog = dynamic_cast<Kivra::Dialog*>(Kivra::BaseGUIObject::FromWindow(window));
    if (dialog && IsWindowVisible(window) && !LiesBehindActiveDocument(window)) dialogs.push_back(dialog);
  }
  return dialogs;
}

void HeldKeys::Hold(bool down) const {
  if (modifiers_ & Kivra::kModifierShift) windows::SetKeyDown(VK_SHIFT, down);
  if (modifiers_ & Kivra::kModifierControl) windows::SetKeyDown(VK_CONTROL, down);
}

}  // namespace host
