// The way of the keyboard focus through a panel, and out of it.
#pragma once

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// The focus is on the last control of the panel's tab order, or on the first one.
bool IsFocusAtEnd(HWND panel, bool backwards);

/// Tab was pressed while the panel is shown. Brings the focus in when it is elsewhere. False at the end of the panel's
/// tab order: the focus is to leave.
bool CycleTabFocus(HWND panel, bool backwards);

}  // namespace accessibility_plugin
