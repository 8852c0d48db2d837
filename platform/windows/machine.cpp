/*
 * Answers questions about the time, the user, the memory and the console with POSIX calls, /proc
 * and the C library. The functions keep no state between calls, and each fills in what its caller
 * passes. Only freopen_s leaves something to release, a stream that the caller closes.
 */
#include "platform/windows/machine.h"

#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <ctime>
#include <fstream>
#include <string>
#include <utility>

#include "platform/text/text.h"
#include "platform/windows/errors.h"

namespace {

size_t BytesOfPages(int figure) { return static_cast<size_t>(sysconf(figure)) * sysconf(_SC_PAGESIZE); }

/// The memory that programs can still get. It includes the caches that the system would give up, if /proc tells of
/// them.
size_t AvailableMemory() {
  std::ifstream figures("/proc/meminfo");
  std::string label;
  // The step reads away the rest of the line, with `label` as scratch space, so that the next pass
  // starts at a new label. A line without a number after its label ends the loop, and the count of
  // free pages answers instead.
  for (size_t kilobytes; figures >> label >> kilobytes; std::getline(figures, label))
    if (label == "MemAvailable:") return kilobytes * 1024;
  return BytesOfPages(_SC_AVPHYS_PAGES);
}

}  // namespace

void GetLocalTime(SYSTEMTIME* time) {
  const auto now = std::chrono::system_clock::now();
  const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
  const auto milliseconds =
      std::chrono::duration_cast<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000;
  std::tm local;
  localtime_r(&seconds, &local);
  // `tm` counts years from 1900 and months from 0, so December 2024 is held as 124 and 11.
  const auto word = [](auto value) { return static_cast<uint16_t>(value); };
  *time = {word(local.tm_year + 1900), word(local.tm_mon + 1), word(local.tm_wday), word(local.tm_mday),
           word(local.tm_hour),        word(local.tm_min),     word(local.tm_sec),  word(milliseconds)};
}

bool GetUserNameW(char16_t* buffer, DWORD* size) {
  const passwd* user = getpwuid(getuid());
  if (!user || !buffer || !size) return false;
  const std::u16string name = text::FromUtf8(user->pw_name);
  // The needed count goes out even when the buffer is too small: "anna" with room for 4 fails and
  // leaves 5.
  const DWORD room = std::exchange(*size, static_cast<DWORD>(name.size() + 1));
  if (room < *size) {
    SetLastError(ERROR_INSUFFICIENT_BUFFER);
    return false;
  }
  *std::copy(name.begin(), name.end(), buffer) = 0;
  return true;
}

void GlobalMemoryStatus(MEMORYSTATUS* status) {
  status->dwTotalPhys = BytesOfPages(_SC_PHYS_PAGES);
  status->dwAvailPhys = AvailableMemory();
}

bool AttachConsole(DWORD) { return true; }

int freopen_s(std::FILE** stream, const char* name, const char*, std::FILE* old) {
  if (!stream) return EINVAL;
  *stream = nullptr;
  if (!name || std::string_view(name) != "conout$" || !old) return ENOENT;
  // The two streams buffer separately, so what `old` still holds has to go out before the new one
  // writes.
  std::fflush(old);
  // Closing the new stream closes only this duplicate of the descriptor.
  const int file = dup(fileno(old));
  if (file != -1) *stream = fdopen(file, "w");
  return *stream ? 0 : errno;
}
