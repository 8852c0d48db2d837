/*
 * Keeps listeners in two places: those of panels in the record of their document, those of dialogs
 * in one global object. Every entry remembers the state it saw last, and a notification compares
 * that with the present theme before it calls. A subscription object registers under its own
 * address and removes that entry when it is destroyed.
 */
#include "common/theme/theme_listeners.h"

#include "platform/interface/theme.h"

namespace accessibility_plugin {

// This object is made first, so that it goes last: the application object, which is static too, holds dialogs.
[[gnu::init_priority(101)]] DialogThemeListeners dialogThemeListeners;

namespace {

constexpr int kDarkTheme = 2;

/// Calls the listener unless it knows the state already. True when it was called.
bool Tell(ThemeListener& listener, bool dark) {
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

bool ThemeListeners::Subscribe(const void* owner, ThemeCallback callback) {
  // The present theme counts as seen, so a new listener is not called at once. One that subscribes
  // in the dark is first called, with false, when the theme has turned light.
  return owner && listeners_.try_emplace(owner, std::move(callback), IsDarkTheme()).second;
}

bool ThemeListeners::Notify(const void* owner) {
  const auto listener = listeners_.find(owner);
  return listener != listeners_.end() && Tell(listener->second, IsDarkTheme());
}

void ThemeListeners::NotifyAll() {
  const bool dark = IsDarkTheme();
  for (auto& [owner, listener] : listeners_) Tell(listener, dark);
}

ThemeSubscription::ThemeSubscription(QPD_Document* document, ThemeCallback callback) : document_(document) {
  if (document) lumarch::DocumentRecord::Of(document).Part<ThemeListeners>().Subscribe(this, std::move(callback));
}

ThemeSubscription::~ThemeSubscription() {
  // The listeners of the document may be gone by now, and then there is nothing to remove.
  if (auto* listeners = lumarch::FindDocumentPart<ThemeListeners>(document_.Get())) listeners->Unsubscribe(this);
}

void NotifyThemeListeners(QPD_Document* document) {
  if (ThemeListeners* listeners = lumarch::FindDocumentPart<ThemeListeners>(document)) listeners->NotifyAll();
}

bool DialogThemeListeners::Subscribe(const void* dialog, ThemeCallback callback) {
  if (!dialog) return false;
  dialogs_[dialog] = {std::move(callback), IsDarkTheme()};
  return true;
}

void DialogThemeListeners::Unsubscribe(const void* dialog) { dialogs_.erase(dialog); }

void DialogThemeListeners::NotifyAll() {
  const bool dark = IsDarkTheme();
  for (auto& [key, listener] : dialogs_) {
    if (listener.cachedDark == dark) continue;
    // The state is stored before the call, so a nested notification under the same theme skips
    // this dialog.
    listener.cachedDark = dark;
    if (const ThemeCallback callback = listener.callback) callback(dark);
  }
}

}  // namespace accessibility_plugin
