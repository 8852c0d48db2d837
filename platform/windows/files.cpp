#include "platform/windows/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <string>

#include "platform/text/paths.h"
#include "platform/text/text.h"

namespace {

/// The error code of the last failed system call.
DWORD LastSystemError() {
  switch (errno) {
    case ENOENT:
      return ERROR_FILE_NOT_FOUND;
    case ENOTDIR:
      return ERROR_PATH_NOT_FOUND;
    case EACCES:
    case EPERM:
    case EROFS:
    case EISDIR:
      return ERROR_ACCESS_DENIED;
    case EEXIST:
      return ERROR_FILE_EXISTS;
    case ENOSPC:
      return ERROR_DISK_FULL;
  }
  return ERROR_GEN_FAILURE;
}

std::string RealPath(const char16_t* path) { return path ? text::RealPath(path) : std::string(); }

/// For the answer of a system call: true unless it failed.
bool Succeeded(int answer) {
  if (answer != -1) return true;
  SetLastError(LastSystemError());
  return false;
}

/// Copies the text with its NUL; false when there is no room for both.
bool CopyTo(char16_t* buffer, size_t size, std::u16string_view text) {
  if (!buffer || text.size() >= size) return false;
  *std::copy(text.begin(), text.end(), buffer) = 0;
  return true;
}

}  // namespace

DWORD GetTempPathW(DWORD size, char16_t* buffer) {
  std::error_code error;
  std::u16string path = text::WindowsPath(std::filesystem::temp_directory_path(error).string());
  if (error) {
    SetLastError(ERROR_PATH_NOT_FOUND);
    return 0;
  }
  if (!path.ends_with(u'\\')) path += u'\\';
  const auto length = static_cast<DWORD>(path.size());
  return CopyTo(buffer, size, path) ? length : length + 1;
}

UINT GetTempFileNameW(const char16_t* folder, const char16_t* prefix, UINT, char16_t* path) {
  if (!folder || !prefix || !path) return 0;
  std::u16string start = folder;
  if (!start.ends_with(u'\\')) start += u'\\';
  start += std::u16string_view(prefix).substr(0, 3);
  std::random_device random;
  while (true) {
    const UINT number = random() | 1;
    const std::u16string name = text::Format(u"%ls%X.tmp", start.c_str(), number);
    if (!CopyTo(path, MAX_PATH, name)) {
      SetLastError(ERROR_BUFFER_OVERFLOW);
      return 0;
    }
    const int file = open(text::RealPath(name).c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file != -1) {
      close(file);
      return number;
    }
    if (errno != EEXIST && !Succeeded(file)) return 0;
  }
}

bool PathFileExistsW(const char16_t* path) { return Succeeded(access(RealPath(path).c_str(), F_OK)); }

bool DeleteFileW(const char16_t* path) { return Succeeded(unlink(RealPath(path).c_str())); }
