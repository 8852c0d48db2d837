// What Windows knows of the machine, its user and the console.
#pragma once

#include <cstdio>

#include "platform/windows/types.h"

struct SYSTEMTIME {
  uint16_t wYear = 0;
  uint16_t wMonth = 0;  // from 1
  uint16_t wDayOfWeek = 0;
  uint16_t wDay = 0;
  uint16_t wHour = 0;
  uint16_t wMinute = 0;
  uint16_t wSecond = 0;
  uint16_t wMilliseconds = 0;
};
void GetLocalTime(SYSTEMTIME* time);

/// Writes the user's name into the buffer. `size` is the number of its characters, and takes the number of those
/// written, with the NUL.
bool GetUserNameW(char16_t* buffer, DWORD* size);

struct MEMORYSTATUS {
  DWORD dwLength = sizeof(MEMORYSTATUS);
  size_t dwTotalPhys = 0;
  size_t dwAvailPhys = 0;
};
/// The machine's memory in bytes.
void GlobalMemoryStatus(MEMORYSTATUS* status);

inline constexpr DWORD ATTACH_PARENT_PROCESS = 0xFFFFFFFF;
/// Does nothing, since the standard output is the console already.
bool AttachConsole(DWORD process);
/// Opens the console, "conout$", as a new stream that writes to where `old` writes; closing it leaves `old` alone.
/// Returns 0 for success. Any other name gives null and an error number.
int freopen_s(std::FILE** stream, const char* name, const char* mode, std::FILE* old);
