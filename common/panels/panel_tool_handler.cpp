/*
 * Connects a side panel with the host through a record of callbacks, and keeps one view of the
 * panel for each document. The host announces a document with createView, which only notes the
 * parent window. The view itself is made by FindPanelView when its window is asked for or shown,
 * and it is dropped with destroyView. The places are kept in the document's record under the
 * handler's address, so several panels can share one document.
 */
#include "common/panels/panel_tool_handler.h"

#include <map>
#include <utility>

#include "common/document_access.h"
#include "common/panels/tab_focus.h"
#include "common/theme/theme_listeners.h"
#include "common/translation.h"
#include "engine/document/document_record.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/panel_manager.h"
#include "platform/interface/records.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/mfc.h"

namespace accessibility_plugin {

namespace {

/// The place of one panel in a document's window.
struct PanelPlace {
  HWND parent = nullptr;
  // Null from AddDocument until FindPanelView is called with `create`.
  std::shared_ptr<IPanelView> view;
};

/// The panels of one document, a part of its record.
struct PanelPlaces : std::map<const IPanelToolHandler*, PanelPlace> {};

void Write(QS_WideString* out, const char16_t* key) {
  if (out) WideStringSetText(out, Translate(key).c_str());
}

}  // namespace

bool IPanelToolHandler::Unregister() {
  // The member is cleared before the call, so a second Unregister does nothing.
  if (QN_Panel* panel = std::exchange(panel_, nullptr)) AppUnregisterPanel(panel);
  return true;
}

bool PanelToolHandlerBody::Register() {
  using Body = PanelToolHandlerBody;
  _qn_panel_callbacks_ record;
  // The callbacks capture nothing and find the handler through this pointer. They cast it back to
  // PanelToolHandlerBody, so it must be set from a pointer of just that type, and the handler must
  // outlive the registration.
  record.clientData = this;
  record.writeName = [](void* panel, QS_ByteString* out) {
    // Written without translation, because Show passes the same string to the panel manager to
    // find the panel.
    ByteStringSetText(out, static_cast<Body*>(panel)->labels_.command);
  };
  record.title = [](void* panel, QS_WideString* out) { Write(out, static_cast<Body*>(panel)->labels_.title); };
  record.description = [](void* panel, QS_WideString* out) {
    Write(out, static_cast<Body*>(panel)->labels_.description);
  };
  record.menuText = [](void* panel, QS_WideString* out) { Write(out, static_cast<Body*>(panel)->labels_.menuText); };
  record.writeIcon = [](void* panel, void*, void*, int size, QS_WideString* out) {
    const auto& icons = static_cast<Body*>(panel)->labels_.icons;
    // The size is an index into the icon names: 0 to 2 give a name, while -1 or 3 leaves the
    // output as it was.
    if (size >= 0 && size < static_cast<int>(icons.size())) WideStringSetText(out, icons[size]);
  };
  record.createView = [](void* panel, QPD_Document* document, QN_Window* parent) {
    static_cast<Body*>(panel)->AddDocument(document, parent);
  };
  record.destroyView = [](void* panel, void*, QPD_Document* document) {
    static_cast<Body*>(panel)->RemoveDocument(document);
  };
  record.viewWindow = [](void* panel, QPD_Document* document) {
    return static_cast<Body*>(panel)->GetViewWindow(document);
  };
  record.showView = [](void* panel, QPD_Document* document) { return static_cast<Body*>(panel)->ShowView(document); };
  record.updateView = [](void* panel, QPD_Document* document) { static_cast<Body*>(panel)->UpdateView(document); };
  record.hideView = [](void* panel, QPD_Document* document) { static_cast<Body*>(panel)->HideView(document); };
  record.tabKey = [](void* panel, int backward) { return static_cast<Body*>(panel)->MoveFocus(backward != 0); };
  panel_ = AppRegisterPanel(&record);
  return true;
}

void PanelToolHandlerBody::Show(QN_Document* document) const {
  PanelManagerShowPanel(PanelManagerFromFrame(DocumentGetFrame(document)), labels_.command, 1);
}

std::shared_ptr<IPanelView> PanelToolHandlerBody::FindPanelView(QPD_Document* document, bool create) {
  PanelPlaces* places = lumarch::FindDocumentPart<PanelPlaces>(document);
  // Without places the iterator is only a placeholder; the test of `places` below comes first, so
  // it is not compared.
  const auto place = places ? places->find(this) : PanelPlaces::iterator();
  if (!places || place == places->end()) return nullptr;
  if (!place->second.view && create) {
    // Sets the MFC module state for the plug-in while the view makes its windows, and restores the
    // former one at the end of the block.
    AFX_MAINTAIN_STATE2 state;
    // The view is stored before CreateInPanel runs, so a lookup during that call finds this view
    // and does not make a second one.
    place->second.view = MakeView(document, place->second.parent);
    place->second.view->CreateInPanel(labels_.command);
  }
  return place->second.view;
}

void PanelToolHandlerBody::AddDocument(QPD_Document* document, HWND parent) {
  // An entry that is already there stays as it is, with its parent and its view, when the host
  // announces the document again.
  lumarch::DocumentRecord::Of(document).Part<PanelPlaces>().try_emplace(this, PanelPlace{parent, nullptr});
}

void PanelToolHandlerBody::RemoveDocument(QPD_Document* document) {
  AFX_MAINTAIN_STATE2 state;
  // This gives up the handler's reference only. Code that holds the view's shared pointer keeps it
  // alive until it lets go.
  if (PanelPlaces* places = lumarch::FindDocumentPart<PanelPlaces>(document)) places->erase(this);
}

HWND PanelToolHandlerBody::GetViewWindow(QPD_Document* document) {
  const auto view = FindPanelView(document, true);
  return view ? view->GetWindow() : nullptr;
}

HWND PanelToolHandlerBody::ShowView(QPD_Document* document) {
  const auto view = FindPanelView(document, true);
  if (!view) return nullptr;
  // The theme may have changed while the panel was hidden.
  NotifyThemeListeners(document);
  // A view that declines to be shown gives null here, although its window may exist.
  return view->ShowInPanel() ? view->GetWindow() : nullptr;
}

void PanelToolHandlerBody::UpdateView(QPD_Document* document) {
  // Updating and hiding pass false, since a view that was not made yet has nothing to update or
  // hide.
  if (const auto view = FindPanelView(document, false)) view->UpdateInPanel();
}

void PanelToolHandlerBody::HideView(QPD_Document* document) {
  if (const auto view = FindPanelView(document, false)) view->HideInPanel();
}

int PanelToolHandlerBody::MoveFocus(bool backwards) {
  // The callback names no document, so the active one is taken.
  const auto view = FindPanelView(GetActivePdfDocument(), false);
  // 1 when the focus stays in the panel or was brought into it, 0 at the end of the tab order or
  // without a view.
  return view && CycleTabFocus(view->GetWindow(), backwards);
}

}  // namespace accessibility_plugin
