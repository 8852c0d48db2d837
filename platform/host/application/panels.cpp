/*
 * Drives the panels of plug-ins inside one document's frame. Adding a panel makes a child window
 * and lets the plug-in create its view there; showing it makes that window visible, asks for the
 * view and then has it updated. shown_ names the one panel on show, and it is hidden before
 * another takes its place.
 */
#include "platform/host/application/panels.h"

#include <algorithm>
#include <utility>

#include "platform/host/base/strings.h"
#include "platform/windows/user.h"

namespace {

constexpr int kPanelWidth = 300;
constexpr int kPanelHeight = 700;

}  // namespace

QN_Panel::QN_Panel(const _qn_panel_callbacks_& record) : callbacks(record) {
  if (callbacks.name) {
    name = host::View(callbacks.name(callbacks.clientData));
  } else if (callbacks.writeName) {
    QS_ByteString text;
    callbacks.writeName(callbacks.clientData, &text);
    name = text.bytes;
  }
}

std::u16string QN_Panel::Title() const {
  QS_WideString title;
  if (callbacks.title) callbacks.title(callbacks.clientData, &title);
  return title.text;
}

void QN_PanelManager::Add(QN_Panel* panel) {
  QN_Window* window = windows::CreateWindow(
      {.parent = frame_, .rect = {0, 0, kPanelWidth, kPanelHeight}, .style = WS_CHILD, .procedure = {}});
  places_.push_back({panel, window});
  if (panel->callbacks.createView) panel->callbacks.createView(panel->callbacks.clientData, document_, window);
}

void QN_PanelManager::Remove(QN_Panel* panel) {
  const auto place =
      std::find_if(places_.begin(), places_.end(), [&](const Place& place) { return place.panel == panel; });
  if (place == places_.end()) return;
  // HideShown finds the window through places_, so it must run before the entry is erased.
  if (shown_ == panel) HideShown();
  // Copied because erasing ends `place`. The plug-in destroys its view first, while the window it
  // was given still exists.
  QN_Window* window = place->window;
  places_.erase(place);
  if (panel->callbacks.destroyView) panel->callbacks.destroyView(panel->callbacks.clientData, nullptr, document_);
  DestroyWindow(window);
}

void QN_PanelManager::RemoveAll() {
  while (!places_.empty()) Remove(places_.back().panel);
}

bool QN_PanelManager::Show(std::string_view name, bool activate) {
  const Place* found = Find(name);
  if (!found) return false;
  // Copies both pointers, since `found` points into places_, whose entries would move if a
  // callback added a panel.
  const auto [panel, place] = *found;
  const _qn_panel_callbacks_& callbacks = panel->callbacks;
  if (shown_ != panel) {
    HideShown();
    if (callbacks.viewWindow) callbacks.viewWindow(callbacks.clientData, document_);
  }
  ShowWindow(place, SW_SHOW);
  QN_Window* view = callbacks.showView ? callbacks.showView(callbacks.clientData, document_) : nullptr;
  // By now the earlier panel is hidden, so a panel without a view leaves none shown.
  if (!view) {
    ShowWindow(place, SW_HIDE);
    shown_ = nullptr;
    return false;
  }
  shown_ = panel;
  MoveWindow(view, 0, 0, kPanelWidth, kPanelHeight, true);
  if (callbacks.updateView) callbacks.updateView(callbacks.clientData, document_);
  if (activate) SetFocus(view);
  return true;
}

void QN_PanelManager::Hide(std::string_view name) {
  if (shown_ && shown_->name == name) HideShown();
}

bool QN_PanelManager::PressTab(bool backward) {
  return shown_ && shown_->callbacks.tabKey && shown_->callbacks.tabKey(shown_->callbacks.clientData, backward) != 0;
}

const QN_PanelManager::Place* QN_PanelManager::Find(std::string_view name) const {
  for (const Place& place : places_)
    if (place.panel->name == name) return &place;
  return nullptr;
}

void QN_PanelManager::HideShown() {
  // Cleared before hideView is called, so that a plug-in that hides the panel again from there
  // ends at the next line.
  QN_Panel* panel = std::exchange(shown_, nullptr);
  if (!panel) return;
  if (panel->callbacks.hideView) panel->callbacks.hideView(panel->callbacks.clientData, document_);
  if (const Place* place = Find(panel->name)) ShowWindow(place->window, SW_HIDE);
}
