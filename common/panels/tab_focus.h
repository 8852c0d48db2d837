// The way of the keyboard focus through a panel, and out of it.
#pragma once

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// True when the focus is on the last control of the panel's tab order; with `backwards`, on the first one.
bool IsFocusAtEnd(HWND panel, bool backwards);

/// Call this when Tab was pressed while the panel is shown. Brings the focus into the panel when it is elsewhere. False
/// at the end of the panel's tab order: the focus is to leave the panel.
bool CycleTabFocus(HWND panel, bool backwards);

}  // namespace accessibility_plugin
