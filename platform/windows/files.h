// Files. Paths are Windows paths (`platform/text/paths.h`). A failure leaves its code in GetLastError.
#pragma once

#include "platform/windows/errors.h"
#include "platform/windows/types.h"

inline constexpr int MAX_PATH = 260;

/// The folder for temporary files with its closing backslash. Answers the length, or the size needed (with the NUL)
/// when the buffer is too small.
DWORD GetTempPathW(DWORD size, char16_t* buffer);
/// Makes an empty file with a new name out of the first three characters of the prefix, which only its owner can read.
/// `path` holds MAX_PATH characters. Answers 0 when it fails. `unique` is 0.
UINT GetTempFileNameW(const char16_t* folder, const char16_t* prefix, UINT unique, char16_t* path);

/// True for a file or a folder.
bool PathFileExistsW(const char16_t* path);
bool DeleteFileW(const char16_t* path);
