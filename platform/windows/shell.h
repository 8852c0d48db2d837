// Services of the shell.
#pragma once

#include "platform/windows/types.h"

/// Notes what is to be opened for whoever asks (`desktop.h`), and starts nothing. Returns a number above 32 for
/// success.
intptr_t ShellExecuteW(HWND window, const char16_t* verb, const char16_t* file, const char16_t* parameters,
                       const char16_t* folder, int show);

inline constexpr int CSIDL_PERSONAL = 5;
/// Writes the folder of the user's documents into `path`, without a closing backslash. `path` holds MAX_PATH
/// characters. Returns 0 for success.
int32_t SHGetFolderPathW(HWND owner, int folder, intptr_t token, DWORD flags, char16_t* path);

/// True for a text with a scheme, such as "https:".
bool PathIsURLW(const char16_t* path);

inline constexpr int ASSOCSTR_EXECUTABLE = 2;
/// Writes the program that opens links of the scheme, such as "http", into the buffer. `size` is the number of its
/// characters, and takes the number of those written, with the NUL. Returns 0 for success.
int32_t AssocQueryStringW(DWORD flags, int what, const char16_t* scheme, const char16_t* verb, char16_t* buffer,
                          DWORD* size);
