// Tells panels and dialogs when the user interface turns dark or light.
//
// A listener is called only when the state differs from the one that it saw last, so telling it once too often is
// harmless. It must not subscribe or unsubscribe while it is called.
#pragma once

#include <functional>
#include <map>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Takes the new state: true for dark.
using ThemeCallback = std::function<void(bool)>;

bool IsDarkTheme();

struct ThemeListener {
  ThemeCallback callback;
  bool cachedDark = false;
};

/// The listeners of panels, by document and owner. The owner is the panel's window or its own address; null stands for
/// all listeners of the document.
class ThemeListeners {
 public:
  /// False for a null owner, and for one that listens already: it keeps its first callback.
  bool Subscribe(QPD_Document* document, const void* owner, ThemeCallback callback);
  void Unsubscribe(QPD_Document* document, const void* owner);
  /// True when the one owner that was named has been called.
  bool Notify(QPD_Document* document, const void* owner);
  void Clear() { documents_.clear(); }

 private:
  std::map<QPD_Document*, std::map<const void*, ThemeListener>> documents_;
};

/// The listeners of dialogs. A second subscription replaces the first.
class DialogThemeListeners {
 public:
  bool Subscribe(const void* dialog, ThemeCallback callback);
  void Unsubscribe(const void* dialog);
  void NotifyAll();

 private:
  std::map<const void*, ThemeListener> dialogs_;
};
extern DialogThemeListeners dialogThemeListeners;

}  // namespace accessibility_plugin
