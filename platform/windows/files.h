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
/// False when the target exists and `failIfExists` is set. Otherwise it is replaced as a whole.
bool CopyFileW(const char16_t* from, const char16_t* to, bool failIfExists);
/// Gives the file another name, which nothing has yet. `flags` is 0.
bool MoveFileExW(const char16_t* from, const char16_t* to, DWORD flags);
/// The parent folder must exist.
bool CreateDirectoryW(const char16_t* path, const void* security);
/// Only an empty one.
bool RemoveDirectoryW(const char16_t* path);

using HANDLE = intptr_t;
inline constexpr HANDLE INVALID_HANDLE_VALUE = -1;
inline constexpr DWORD GENERIC_WRITE = 0x40000000;
inline constexpr DWORD FILE_SHARE_READ = 1;
inline constexpr DWORD FILE_SHARE_WRITE = 2;
inline constexpr DWORD OPEN_EXISTING = 3;
inline constexpr DWORD FILE_ATTRIBUTE_NORMAL = 0x80;
/// Opens an existing file. While one handle is open without sharing, every other opening fails with
/// ERROR_SHARING_VIOLATION, and the other way round. Only handles of this function see each other.
HANDLE CreateFileW(const char16_t* path, DWORD access, DWORD share, const void* security, DWORD disposition,
                   DWORD attributes, HANDLE pattern);
bool CloseHandle(HANDLE handle);

/// Two names lead to one file when all three numbers are the same.
struct BY_HANDLE_FILE_INFORMATION {
  DWORD dwVolumeSerialNumber = 0;
  DWORD nFileIndexHigh = 0;
  DWORD nFileIndexLow = 0;
};
bool GetFileInformationByHandle(HANDLE file, BY_HANDLE_FILE_INFORMATION* information);

/// The file name behind the last separator; the whole path when nothing follows it.
const char16_t* PathFindFileNameW(const char16_t* path);
