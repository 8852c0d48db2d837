// Tells the user that something takes a moment.
#pragma once

#include "platform/windows/user.h"

namespace accessibility_plugin {

/// Shows the wait cursor for a scope.
class WaitCursor {
 public:
  WaitCursor() : former_(SetCursor(LoadCursorW(nullptr, IDC_WAIT))) {}
  ~WaitCursor() { SetCursor(former_); }
  WaitCursor(const WaitCursor&) = delete;
  WaitCursor& operator=(const WaitCursor&) = delete;

 private:
  HCURSOR former_;
};

}  // namespace accessibility_plugin
