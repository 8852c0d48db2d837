/*
 * Answers events of the whole application and sees window messages before the editor does. A theme
 * change goes to the dialogs first and then to the listeners of the active document, if there is
 * one. Of the key messages, Ctrl+S is left to the host, Tab is walked through the MFC windows, and
 * the rest take the usual MFC pre-translation.
 */
#include "core/application_events.h"

#include "common/document_access.h"
#include "common/theme/theme_listeners.h"
#include "core/event_procedure.h"
#include "platform/interface/application.h"
#include "platform/interface/records.h"
#include "platform/windows/user.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

namespace {

void ThemeChangedProc() {
  dialogThemeListeners.NotifyAll();
  if (QPD_Document* document = GetActivePdfDocument()) NotifyThemeListeners(document);
}

void HideElementFinderProc() {
  if (const auto finder = theApp.GetElementFinder()) finder->Show(false);
}

void WindowDestroyedProc(QN_Window* window) { theApp.DestroyPropertySheetOf(window); }

/// Gives the plug-in's MFC windows their keys before the editor takes them.
int OnWindowMessage(MSG* message) {
  AFX_MAINTAIN_STATE2 state;
  if (message->message == WM_KEYDOWN) {
    const auto isDown = [](int key) { return GetKeyState(key) < 0; };
    // A negative key state means that the key is down. Ctrl+S gets 0, meaning not handled, even
    // when a plug-in window has the focus; Ctrl+Shift+S does not match and goes on to
    // pre-translation.
    const bool isSave = message->wParam == 'S' && isDown(VK_CONTROL) && !isDown(VK_SHIFT) && !isDown(VK_MENU);
    if (isSave) return 0;
    if (message->wParam == VK_TAB) {
      CWnd* mainWindow = AfxGetMainWnd();
      // Offers Tab to each MFC window from the message's target up to the main window. With no
      // main window the walk ends at the topmost parent.
      return CWnd::WalkPreTranslateTree(mainWindow ? mainWindow->GetSafeHwnd() : nullptr, message);
    }
  }
  return theApp.PreTranslateMessage(message);
}

}  // namespace

void RegisterApplicationEvents() {
  _qn_app_event_callbacks_ events;
  events.themeChanged = kOnEvent<ThemeChangedProc>;
  events.floatingWindowsHidden = kOnEvent<HideElementFinderProc>;
  events.windowDestroyed = kOnEvent<WindowDestroyedProc>;
  AppRegisterAppEventCallbacks(&events);

  // The record has to stay where it is: an editor may read it again for every message.
  static _qn_winmsg_callbacks_ messages;
  messages.handle = kOnEvent<OnWindowMessage>;
  AppRegisterWinMsgCallbacks(&messages);
}

}  // namespace accessibility_plugin
