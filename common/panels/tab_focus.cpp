/*
 * Finds the ends of a panel's tab order and brings the focus in from outside.
 */
#include "common/panels/tab_focus.h"

#include "platform/windows/user.h"

namespace accessibility_plugin {

// Searching backwards from no control gives the last one, hence the negation.
bool IsFocusAtEnd(HWND panel, bool backwards) { return GetFocus() == GetNextDlgTabItem(panel, nullptr, !backwards); }

bool CycleTabFocus(HWND panel, bool backwards) {
  const HWND focus = GetFocus();
  if (!focus || IsChild(panel, focus)) return !IsFocusAtEnd(panel, backwards);
  SetFocus(GetNextDlgTabItem(panel, nullptr, backwards));
  return true;
}

}  // namespace accessibility_plugin
