// The windows that a person can turn to: dialogs and panels of the UI library, dialogs of the system, reports.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/host/terminal/front.h"

namespace host::terminal {

/// The active document's shown panel and the dialogs, oldest first.
std::vector<HWND> ShownWindows();
/// The newest of those that hold everything else until they are ended; null for none.
HWND ModalWindow();
/// Null while the active document shows no panel.
HWND PanelWindow();

std::u16string TitleOf(HWND window);
/// For one of the shown windows, and good for one step.
std::unique_ptr<Front> MakeFront(HWND window);

}  // namespace host::terminal
