// A file that is open for writing.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/interface/types.h"

struct QS_FileWriteStream {
  enum class Content { kKeep, kEmpty };

  /// Makes the file (a real path) when it is missing; null when it cannot be written.
  static std::unique_ptr<QS_FileWriteStream> Open(const std::string& path, Content content);
  ~QS_FileWriteStream();
  QS_FileWriteStream(const QS_FileWriteStream&) = delete;
  QS_FileWriteStream& operator=(const QS_FileWriteStream&) = delete;

  uint64_t Size() const { return size_; }
  // False when not all bytes reached the file.
  bool Write(const void* data, uint64_t offset, uint64_t size);
  bool Append(const void* data, uint64_t size) { return Write(data, size_, size); }
  /// False once a write has failed. Nothing is held back.
  bool IsComplete() const { return complete_; }

 private:
  QS_FileWriteStream(int file, uint64_t size) : file_(file), size_(size) {}

  int file_;
  /// The end of what was written, where appended bytes go.
  uint64_t size_;
  bool complete_ = true;
};
