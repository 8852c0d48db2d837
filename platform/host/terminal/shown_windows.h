// The windows that a person can turn to: dialogs and panels of the UI library, dialogs of the system, reports.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/host/terminal/front.h"

namespace host::terminal {

/// The active document's shown panel and the dialogs, oldest first.
std::vector<HWND> ShownWindows();
/// The newest window that holds everything else until it is ended; null when there is none.
HWND ModalWindow();
/// The window of the active document's panel; null when it shows none.
HWND PanelWindow();

std::u16string TitleOf(HWND window);
/// Makes the front for one of the shown windows. It is good for one step.
std::unique_ptr<Front> MakeFront(HWND window);

}  // namespace host::terminal
