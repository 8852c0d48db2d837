// What the steps do; the table in `steps.cpp` tells a person. Each gets what stands behind the step's name, and throws
// a `Refusal` when it cannot be done.
#pragma once

#include <string>

#include "platform/host/terminal/session.h"

namespace host::terminal {

using StepFunction = void(Session& session, const std::u16string& words);

/// The active document. Refuses when there is none.
QN_Document& ActiveDocument();

StepFunction PressButton, RunCommand, ShowPanel, TurnToWindow, Undo, Redo, Save;     // editor_steps.cpp
StepFunction SelectRow, OpenRow, CloseRow, ShowRowMenu, RenameRow, DragRows;         // row_steps.cpp
StepFunction TurnToPage, ClickPoint, ShowPointMenu, DrawFrame, SelectText, Picture;  // page_steps.cpp

}  // namespace host::terminal
