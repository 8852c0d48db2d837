// A file that is open for reading.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/interface/types.h"

namespace host {

/// Tells a file from another one that took its place, and from itself after a change. The number that the system has
/// for it does not: on the sticks that people carry about it changes by itself.
struct FileVersion {
  /// Of an open file.
  static FileVersion Of(int file);
  bool operator==(const FileVersion&) const = default;

  uint64_t size = 0;
  /// In nanoseconds.
  int64_t modified = 0;
};

}  // namespace host

struct QS_FileStream {
  /// Null when the path (a real one) names no readable file; `errno` tells why.
  static std::unique_ptr<QS_FileStream> Open(const std::string& path);
  ~QS_FileStream();
  QS_FileStream(const QS_FileStream&) = delete;
  QS_FileStream& operator=(const QS_FileStream&) = delete;

  uint64_t Size() const { return Version().size; }
  host::FileVersion Version() const { return host::FileVersion::Of(file_); }
  /// False when the file has fewer bytes there.
  bool Read(void* buffer, uint64_t offset, size_t length) const;
  /// The whole file, as far as it can be read.
  std::string Content() const;

 private:
  explicit QS_FileStream(int file) : file_(file) {}
  size_t ReadSome(char* buffer, uint64_t offset, size_t length) const;

  int file_;
};
