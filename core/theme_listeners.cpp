/*
 * Calls subscribers when the theme changes between dark and not dark. Each listener remembers the
 * state it was last given, and a notification that brings the same state is skipped. Document
 * listeners are filed by document and owner, dialog listeners by dialog alone.
 */
#include "core/theme_listeners.h"

#include "platform/interface/theme.h"

namespace accessibility_plugin {

DialogThemeListeners dialogThemeListeners;

namespace {

constexpr int kDarkTheme = 2;

/// True when the listener was called.
bool Tell(ThemeListener& listener, bool dark) {
  // An empty callback leaves the remembered state as it was.
  if (listener.cachedDark == dark || !listener.callback) return false;
  listener.callback(dark);
  listener.cachedDark = dark;
  return true;
}

}  // namespace

bool IsDarkTheme() {
  QN_Theme* theme = ThemeManagerGetCurrent();
  return theme && ThemeGetKind(theme) == kDarkTheme;
}

bool ThemeListeners::Subscribe(QPD_Document* document, const void* owner, ThemeCallback callback) {
  if (!owner) return false;
  // A second subscription of the same owner fails and keeps the first callback. The present theme
  // counts as known, so an owner that subscribes in the dark is first called with false.
  return documents_[document].try_emplace(owner, std::move(callback), IsDarkTheme()).second;
}

void ThemeListeners::Unsubscribe(QPD_Document* document, const void* owner) {
  const auto found = documents_.find(document);
  if (found == documents_.end()) return;
  // A null owner drops all listeners of the document.
  if (owner) {
    found->second.erase(owner);
  } else {
    documents_.erase(found);
  }
}

bool ThemeListeners::Notify(QPD_Document* document, const void* owner) {
  const auto found = documents_.find(document);
  if (found == documents_.end()) return false;
  const bool dark = IsDarkTheme();
  if (owner) {
    const auto listener = found->second.find(owner);
    return listener != found->second.end() && Tell(listener->second, dark);
  }
  for (auto& [key, listener] : found->second) Tell(listener, dark);
  // Without an owner the result is false, even when listeners were called.
  return false;
}

bool DialogThemeListeners::Subscribe(const void* dialog, ThemeCallback callback) {
  if (!dialog) return false;
  // Unlike a document's owner, a dialog that subscribes again replaces its callback.
  dialogs_[dialog] = {std::move(callback), IsDarkTheme()};
  return true;
}

void DialogThemeListeners::Unsubscribe(const void* dialog) { dialogs_.erase(dialog); }

void DialogThemeListeners::NotifyAll() {
  const bool dark = IsDarkTheme();
  for (auto& [key, listener] : dialogs_) {
    if (listener.cachedDark == dark) continue;
    // Stored before the call, so a nested notification with the same theme passes this dialog
    // over.
    listener.cachedDark = dark;
    if (const ThemeCallback callback = listener.callback) callback(dark);
  }
}

}  // namespace accessibility_plugin
