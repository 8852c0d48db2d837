// Services of the shell.
#pragma once

#include "platform/windows/types.h"

/// Starts nothing: the call is kept for whoever asks (`desktop.h`). Above 32 for success.
intptr_t ShellExecuteW(HWND window, const char16_t* verb, const char16_t* file, const char16_t* parameters,
                       const char16_t* folder, int show);
