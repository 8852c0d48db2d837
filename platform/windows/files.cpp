/*
 * Serves Windows file calls with POSIX ones. RealPath translates the paths, and most results pass
 * through Succeeded, which turns errno into the code for GetLastError. So errno must still be that
 * of the failed call when Succeeded gets its -1. Handles are plain file descriptors, and sharing
 * between them rests on flock.
 */
#include "platform/windows/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <random>
#include <string>

#include "platform/files/replacement_file.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"

namespace {

/// Turns the error of the last failed system call into a Windows code.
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
    // What flock with LOCK_NB reports when another handle holds a conflicting lock.
    case EWOULDBLOCK:
      return ERROR_SHARING_VIOLATION;
    case ENOSPC:
      return ERROR_DISK_FULL;
  }
  return ERROR_GEN_FAILURE;
}

// Null becomes an empty path, for which the system calls fail with ENOENT.
std::string RealPath(const char16_t* path) { return path ? text::RealPath(path) : std::string(); }

/// Stores the error code when a system call has failed. True when it has not.
bool Succeeded(int answer) {
  if (answer != -1) return true;
  SetLastError(LastSystemError());
  return false;
}

/// True for a file that nobody may write to, not even an administrator. `errno` says so then.
bool IsReadOnly(const std::string& path) {
  struct stat found;
  // Looks at the mode bits, since root passes the permission check of open. Mode 0444 is read-only
  // here, 0644 is not. A file that cannot be examined counts as writable, so that open reports the
  // actual error.
  if (stat(path.c_str(), &found) != 0 || found.st_mode & (S_IWUSR | S_IWGRP | S_IWOTH)) return false;
  errno = EACCES;
  return true;
}

/// Replaces the target in one step: whoever opens it finds either the old file or the new one.
bool Replace(const std::string& source, const std::string& target) {
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> old(std::fopen(source.c_str(), "rbe"), std::fclose);
  struct stat state;
  if (!old || fstat(fileno(old.get()), &state) != 0) return false;
  files::ReplacementFile copy(target, state.st_mode & ACCESSPERMS);
  if (!copy.Stream()) return false;
  char block[1 << 16];
  while (const size_t size = std::fread(block, 1, sizeof block, old.get()))
    if (std::fwrite(block, 1, size, copy.Stream()) != size) return false;
  // fread returns 0 at the end and on an error alike. Without this check a truncated copy could
  // replace the target.
  return !std::ferror(old.get()) && copy.Commit();
}

/// Copies the text with its NUL; false when there is no room for both.
bool CopyTo(char16_t* buffer, size_t size, std::u16string_view text) {
  // The size includes the NUL, so a buffer of 260 takes 259 units at most.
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
  // A path of 7 units gives 7 when it was copied, and 8, with the NUL, when it was not.
  return CopyTo(buffer, size, path) ? length : length + 1;
}

UINT GetTempFileNameW(const char16_t* folder, const char16_t* prefix, UINT, char16_t* path) {
  if (!folder || !prefix || !path) return 0;
  std::u16string start = folder;
  if (!start.ends_with(u'\\')) start += u'\\';
  start += std::u16string_view(prefix).substr(0, 3);
  std::random_device random;
  while (true) {
    // An odd number is never 0, which is the answer for a failure.
    const UINT number = random() | 1;
    const std::u16string name = text::Format(u"%ls%X.tmp", start.c_str(), number);
    if (!CopyTo(path, MAX_PATH, name)) {
      SetLastError(ERROR_BUFFER_OVERFLOW);
      return 0;
    }
    // O_EXCL makes check and creation one step, so that two callers cannot get the same file.
    const int file = open(text::RealPath(name).c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file != -1) {
      close(file);
      return number;
    }
    // A name that is taken leads to another try. Other errors are stored and end the search.
    if (errno != EEXIST && !Succeeded(file)) return 0;
  }
}

bool PathFileExistsW(const char16_t* path) { return Succeeded(access(RealPath(path).c_str(), F_OK)); }

bool DeleteFileW(const char16_t* path) { return Succeeded(unlink(RealPath(path).c_str())); }

bool CopyFileW(const char16_t* from, const char16_t* to, bool failIfExists) {
  if (!failIfExists) return Succeeded(Replace(RealPath(from), RealPath(to)) ? 0 : -1);
  std::error_code error;
  std::filesystem::copy_file(RealPath(from), RealPath(to), error);
  // copy_file reports through its error_code, so the number is put where LastSystemError looks.
  errno = error.value();
  return Succeeded(error ? -1 : 0);
}

bool MoveFileExW(const char16_t* from, const char16_t* to, DWORD) {
  // The system itself refuses an existing target, so none can appear between a check and the move.
  return Succeeded(renameat2(AT_FDCWD, RealPath(from).c_str(), AT_FDCWD, RealPath(to).c_str(), RENAME_NOREPLACE));
}

bool CreateDirectoryW(const char16_t* path, const void*) {
  if (mkdir(RealPath(path).c_str(), 0777) == 0) return true;
  // ENOENT means here that the parent folder is missing, hence a code of its own.
  SetLastError(errno == EEXIST ? ERROR_ALREADY_EXISTS : errno == ENOENT ? ERROR_PATH_NOT_FOUND : LastSystemError());
  return false;
}

bool RemoveDirectoryW(const char16_t* path) { return Succeeded(rmdir(RealPath(path).c_str())); }

HANDLE CreateFileW(const char16_t* path, DWORD access, DWORD share, const void*, DWORD, DWORD, HANDLE) {
  // Opened without waiting, since a pipe would wait for its other end.
  const int mode = O_CLOEXEC | O_NONBLOCK | (access & GENERIC_WRITE ? O_RDWR : O_RDONLY);
  const std::string real = RealPath(path);
  // IsReadOnly has set errno when it answers true, so the -1 counts as a failed open and becomes
  // ERROR_ACCESS_DENIED.
  const int file = access & GENERIC_WRITE && IsReadOnly(real) ? -1 : open(real.c_str(), mode);
  if (!Succeeded(file)) return INVALID_HANDLE_VALUE;
  // Any sharing flag takes a shared lock, none an exclusive one. The lock belongs to this opening
  // of the file, so two handles in the same process conflict too.
  if (Succeeded(flock(file, (share ? LOCK_SH : LOCK_EX) | LOCK_NB))) return file;
  // The error code is stored by now, so close cannot change it.
  close(file);
  return INVALID_HANDLE_VALUE;
}

bool CloseHandle(HANDLE handle) { return Succeeded(close(static_cast<int>(handle))); }

bool GetFileInformationByHandle(HANDLE file, BY_HANDLE_FILE_INFORMATION* information) {
  struct stat found;
  if (!Succeeded(fstat(static_cast<int>(file), &found))) return false;
  constexpr int kLowBits = 32;
  information->dwVolumeSerialNumber = static_cast<DWORD>(found.st_dev);
  // The inode number is split in halves: 0x500000007 gives 5 here and 7 below.
  information->nFileIndexHigh = static_cast<DWORD>(found.st_ino >> kLowBits);
  information->nFileIndexLow = static_cast<DWORD>(found.st_ino);
  return true;
}

const char16_t* PathFindFileNameW(const char16_t* path) {
  if (!path) return nullptr;
  const std::u16string_view view = path;
  const size_t separator = view.substr(0, view.empty() ? 0 : view.size() - 1).find_last_of(u"\\/:");
  return separator == view.npos ? path : path + separator + 1;
}
