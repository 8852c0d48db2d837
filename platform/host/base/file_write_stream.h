// Writes an open file, which belongs to somebody else.
#pragma once

#include <cstdint>

#include "platform/interface/types.h"

struct QS_FileWriteStream {
  /// Takes an empty file.
  explicit QS_FileWriteStream(int file) : file_(file) {}

  /// Writes at the offset. False when not all bytes reached the file.
  bool Write(const void* data, uint64_t offset, uint64_t size);
  bool Append(const void* data, uint64_t size) { return Write(data, size_, size); }
  /// False once a write has failed. Nothing is held back.
  bool IsComplete() const { return complete_; }

 private:
  const int file_;
  /// The end of what was written, where appended bytes go.
  uint64_t size_ = 0;
  bool complete_ = true;
};
