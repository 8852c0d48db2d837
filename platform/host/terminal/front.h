// What is in front of the person: a panel, a dialog, a menu or a question. It prints itself and takes the steps that
// work controls; those that it has no use for it refuses.
#pragma once

#include <string>

#include "platform/host/terminal/lines.h"
#include "platform/windows/types.h"

namespace host::terminal {

class Front {
 public:
  virtual ~Front() = default;

  virtual void Print() const = 0;
  /// The window; null for what has none of its own.
  virtual HWND GetWindow() const { return nullptr; }

  // An empty label means the control that has the focus, or the only one there is.
  virtual void Click(const std::u16string& /*label*/) { throw Refusal(u"there is nothing to click"); }
  virtual void Type(const std::u16string& /*label*/, const std::u16string& /*text*/) {
    throw Refusal(u"there is nothing to type into");
  }
  virtual void Pick(const std::u16string& /*label*/, const std::u16string& /*entry*/) {
    throw Refusal(u"there is nothing to pick from");
  }
  virtual void Cancel() { throw Refusal(u"there is nothing to cancel"); }
};

}  // namespace host::terminal
