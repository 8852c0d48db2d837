// Tells panels and dialogs when the user interface turns dark or light.
//
// A listener is called only when the state differs from the one that it saw last, so telling it once too often is
// harmless. It must not subscribe or unsubscribe while it is called.
#pragma once

#include <functional>
#include <map>

#include "engine/document/document_record.h"
#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Called with true when the theme turns dark, with false when it turns light.
using ThemeCallback = std::function<void(bool)>;

bool IsDarkTheme();

struct ThemeListener {
  ThemeCallback callback;
  bool cachedDark = false;
};

/// The listeners of the panels of one document, a part of its record. Each `ThemeSubscription` is an owner.
class ThemeListeners {
 public:
  /// Adds a listener. False for a null owner, and for one that listens already: it keeps its first callback.
  bool Subscribe(const void* owner, ThemeCallback callback);
  void Unsubscribe(const void* owner) { listeners_.erase(owner); }
  /// Tells one owner the present theme. True when the owner has been called.
  bool Notify(const void* owner);
  void NotifyAll();

 private:
  std::map<const void*, ThemeListener> listeners_;
};

/// Listens among the panels of a document for as long as it lives.
class ThemeSubscription {
 public:
  ThemeSubscription(QPD_Document* document, ThemeCallback callback);
  ~ThemeSubscription();
  ThemeSubscription(const ThemeSubscription&) = delete;
  ThemeSubscription& operator=(const ThemeSubscription&) = delete;

 private:
  lumarch::DocumentReference document_;
};

/// Tells the listeners of a document the present theme. Call it when the document comes to the front, and when the
/// theme changes while it is there.
void NotifyThemeListeners(QPD_Document* document);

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
