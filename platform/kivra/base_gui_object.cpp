/*
 * Ties a native window to the object that answers for it. MakeWindow registers the handle in a
 * shared list, so that FromWindow can lead back to the object, and routes the window's messages to
 * OnMessage. Focus changes go on through Send, first to the owner's procedure and then to OnEvent.
 * Either may end the surrounding dialog, so a Lifeline spans such calls.
 */
#include "platform/kivra/base_gui_object.h"

#include <unordered_map>
#include <utility>

#include "platform/kivra/dialog.h"
#include "platform/text/text.h"

namespace Kivra {
namespace {

constexpr int kCharacterWidth = 7;

using Objects = std::unordered_map<HWND, BaseGUIObject*>;

// All objects. The list is never destroyed, since static objects may hold dialogs.
Objects& AllObjects() {
  static auto* objects = new Objects;
  return *objects;
}

}  // namespace

// Locking the weak pointer yields null for a dialog that no shared pointer owns, where
// shared_from_this would throw.
BaseGUIObject::Lifeline::Lifeline(const BaseGUIObject& object) : window_(object.window_) {
  if (Dialog* dialog = Dialog::Around(window_)) dialog_ = dialog->weak_from_this().lock();
}

BaseGUIObject::BaseGUIObject(GUIType type, KIVObject* parent) : KIVObject(parent), type_(type) {}

BaseGUIObject::~BaseGUIObject() { EndWindow(); }

bool BaseGUIObject::MakeWindow(HWND parent, const Rect& place, DWORD style, DWORD extendedStyle) {
  parentWindow_ = parent;
  window_ = windows::CreateWindow({parent, place.PlatformRect(), style, extendedStyle,
                                   [this](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                     return OnMessage(window, message, wParam, lParam);
                                   }});
  if (window_) AllObjects()[window_] = this;
  return window_;
}

// The handle is cleared before the window is destroyed, so the WM_DESTROY sent meanwhile fails the
// window check in OnMessage and does nothing.
void BaseGUIObject::EndWindow() { DestroyWindow(LetGoOfWindow()); }

HWND BaseGUIObject::LetGoOfWindow() {
  AllObjects().erase(window_);
  return std::exchange(window_, nullptr);
}

BaseGUIObject* BaseGUIObject::FromWindow(HWND window) {
  const auto found = AllObjects().find(window);
  return found == AllObjects().end() ? nullptr : found->second;
}

LRESULT BaseGUIObject::OnMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
  if (window != window_) return 0;
  switch (message) {
    case WM_SETFOCUS:
    case WM_KILLFOCUS: {
      FocusEvent event(message == WM_SETFOCUS ? kFocusIn : kFocusOut);
      Send(event);
      return 0;
    }
    case WM_CLOSE: {
      const Lifeline lifeline(*this);
      OnClose();
      return 0;
    }
    // Reached when something other than EndWindow destroys the window; forgetting the handle keeps
    // EndWindow from destroying it again.
    case WM_DESTROY:
      LetGoOfWindow();
      return 0;
  }
  return DefWindowProcW(window, message, wParam, lParam);
}

bool BaseGUIObject::Send(Event& event) {
  const Lifeline lifeline(*this);
  // Holds the procedure, since it may replace itself.
  if (const auto procedure = procedure_; procedure && *procedure && (*procedure)(this, &event)) return true;
  // When the lifeline no longer holds, the event counts as handled and OnEvent is not called,
  // since the object may be gone.
  return !lifeline.Holds() || OnEvent(event);
}

bool BaseGUIObject::OnEvent(Event&) { return false; }

void BaseGUIObject::SetEventProcedure(EventProcedure procedure) {
  procedure_ = std::make_shared<EventProcedure>(std::move(procedure));
}

void BaseGUIObject::Show(bool visible, bool redraw) {
  ShowWindow(window_, visible ? SW_SHOW : SW_HIDE);
  if (redraw) Repaint();
}

// Reads the window's own style, so it stays true while a parent is hidden.
bool BaseGUIObject::IsVisible() const { return GetWindowLongW(window_, GWL_STYLE) & WS_VISIBLE; }

void BaseGUIObject::Enable(bool enabled, bool redraw) {
  EnableWindow(window_, enabled);
  if (redraw) Repaint();
}

bool BaseGUIObject::IsEnabled() const { return IsWindowEnabled(window_); }

void BaseGUIObject::Update() { UpdateWindow(window_); }
void BaseGUIObject::Repaint() { InvalidateRect(window_, nullptr, true); }

void BaseGUIObject::SetSkinMode(bool dark, bool redraw) {
  isDark_ = dark;
  if (redraw) Repaint();
}

int BaseGUIObject::GetWidthForText(const std::u16string& text) const {
  int characters = 0;
  // A surrogate pair counts once: one letter and one emoji are three units but two characters, 14
  // wide.
  for (const char16_t unit : text) characters += !text::IsLowSurrogate(unit);
  return characters * kCharacterWidth;
}

Point BaseGUIObject::ClientToScreen(Point point) const {
  POINT place{point.x, point.y};
  ::ClientToScreen(window_, &place);
  return {place.x, place.y};
}

}  // namespace Kivra
