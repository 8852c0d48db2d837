// Files. Paths are Windows paths (`platform/text/paths.h`). A failure leaves its code in GetLastError.
#pragma once

#include "platform/windows/errors.h"
#include "platform/windows/types.h"

inline constexpr int MAX_PATH = 260;

/// Writes the folder for temporary files, with its closing backslash, into the buffer. Returns its length, or the size
/// needed (with the NUL) when the buffer is too small.
DWORD GetTempPathW(DWORD size, char16_t* buffer);
/// Makes an empty file that only its owner can read. Its name begins with the first three characters of the prefix.
/// `path` holds MAX_PATH characters, `unique` is 0. Returns 0 when it fails.
UINT GetTempFileNameW(const char16_t* folder, const char16_t* prefix, UINT unique, char16_t* path);

/// True for a file or a folder.
bool PathFileExistsW(const char16_t* path);
bool DeleteFileW(const char16_t* path);
/// Copies a file. An existing target is replaced as a whole, unless `failIfExists` is set: then the answer is false.
bool CopyFileW(const char16_t* from, const char16_t* to, bool failIfExists);
/// Gives the file another name. False when something has that name already. `flags` is 0.
bool MoveFileExW(const char16_t* from, const char16_t* to, DWORD flags);
/// Makes a folder in one that exists.
bool CreateDirectoryW(const char16_t* path, const void* security);
/// Removes a folder, which must be empty.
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

/// What identifies a file: two names lead to the same one when all three numbers are the same.
struct BY_HANDLE_FILE_INFORMATION {
  DWORD dwVolumeSerialNumber = 0;
  DWORD nFileIndexHigh = 0;
  DWORD nFileIndexLow = 0;
};
bool GetFileInformationByHandle(HANDLE file, BY_HANDLE_FILE_INFORMATION* information);

/// The file name behind the last separator; the whole path when nothing follows it.
const char16_t* PathFindFileNameW(const char16_t* path);
