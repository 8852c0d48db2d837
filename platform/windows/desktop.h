// The other side of the Windows services: what a user at this machine does, and what became of the calls. For the host
// and for tests; the plug-in has no use for it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/windows/types.h"

namespace windows {

/// Presses or releases a key for GetKeyState, without sending a message.
void SetKeyDown(int virtualKey, bool down);

/// Writes down what the user does next while a modal dialog waits for him. Steps are taken in order, also by dialogs
/// that open within a step.
void QueueStep(std::function<void()> step);
/// Takes the next step; false when there is none. The loops of modal dialogs call it.
bool TakeStep();
/// The steps that are left.
size_t CountSteps();
void ForgetSteps();
/// Sets what is called for each dialog of the system that is cancelled because no step was left for it.
void OnUnexpectedDialog(std::function<void()> handler);
/// Calls that handler. The dialogs themselves do this.
void TellUnexpectedDialog();

/// Sets what answers the yes-or-no questions of the system's dialogs. Without a handler the answer is no.
void OnQuestion(std::function<bool(const std::u16string& question)> handler);
/// True when a dialog for saving may take the path that the user gives. When there is a file already, the user is asked
/// whether it may be replaced.
bool MayWriteTo(const std::u16string& path);

/// The window that LockWindowUpdate holds; null when none is locked.
HWND LockedWindow();

/// The resource id of a cursor; 0 for null.
int CursorId(HCURSOR cursor);

/// Device contexts, GDI and GDI+ objects that were made and not yet given back.
int LiveDrawingObjects();

/// The colour of a device context at a point, as 0xRRGGBB; white for a point outside.
uint32_t PixelAt(HDC dc, int x, int y);
/// Saves what a device context shows as PNG.
bool SavePicture(HDC dc, const std::string& realPath);
/// Loads a PNG as a bitmap, to draw on a picture of a page. Null when it cannot be read.
HBITMAP LoadPicture(const std::string& realPath);

/// A program or link that ShellExecuteW was asked to open. Nothing is ever started.
struct ShellCall {
  std::u16string verb;
  std::u16string file;
  std::u16string parameters;
  int show = 0;
};
/// The calls since this function was last called.
std::vector<ShellCall> TakeShellCalls();

}  // namespace windows
