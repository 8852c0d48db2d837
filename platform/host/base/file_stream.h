// A file that is open for reading.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/interface/types.h"

namespace host {

/// Tells a file from another one that took its place, and from itself after a change. The number that the system has
/// for the file is not part of it: on memory sticks it changes by itself.
struct FileVersion {
  /// The version of an open file.
  static FileVersion Of(int file);
  bool operator==(const FileVersion&) const = default;

  uint64_t size = 0;
  /// The time of the last change in nanoseconds.
  int64_t modified = 0;
};

}  // namespace host

struct QS_FileStream {
  /// Opens the file at a real path. Null when it cannot be read; `errno` tells why.
  static std::unique_ptr<QS_FileStream> Open(const std::string& path);
  ~QS_FileStream();
  QS_FileStream(const QS_FileStream&) = delete;
  QS_FileStream& operator=(const QS_FileStream&) = delete;

  uint64_t Size() const { return Version().size; }
  host::FileVersion Version() const { return host::FileVersion::Of(file_); }
  /// Reads from the offset on. False when the file has fewer bytes there.
  bool Read(void* buffer, uint64_t offset, size_t length) const;
  /// The whole file, as far as it can be read.
  std::string Content() const;

 private:
  explicit QS_FileStream(int file) : file_(file) {}
  size_t ReadSome(char* buffer, uint64_t offset, size_t length) const;

  int file_;
};
