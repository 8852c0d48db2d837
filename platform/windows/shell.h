// Services of the shell.
#pragma once

#include "platform/windows/types.h"

/// Starts nothing: the call is kept for whoever asks (`desktop.h`). Above 32 for success.
intptr_t ShellExecuteW(HWND window, const char16_t* verb, const char16_t* file, const char16_t* parameters,
                       const char16_t* folder, int show);

inline constexpr int CSIDL_PERSONAL = 5;
/// The folder of the user's documents, without a closing backslash; `path` holds MAX_PATH characters. 0 for success.
int32_t SHGetFolderPathW(HWND owner, int folder, intptr_t token, DWORD flags, char16_t* path);

/// True for a text with a scheme, such as "https:".
bool PathIsURLW(const char16_t* path);

inline constexpr int ASSOCSTR_EXECUTABLE = 2;
/// The program that opens links of that scheme ("http"). `size` counts the buffer's characters and takes those written,
/// with the NUL. 0 for success.
int32_t AssocQueryStringW(DWORD flags, int what, const char16_t* scheme, const char16_t* verb, char16_t* buffer,
                          DWORD* size);
