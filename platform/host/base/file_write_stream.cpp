/*
 * Writes at given offsets, repeating the call while the system takes only part of the bytes.
 */
#include "platform/host/base/file_write_stream.h"

#include <unistd.h>

#include <algorithm>

bool QS_FileWriteStream::Write(const void* data, uint64_t offset, uint64_t size) {
  const char* bytes = static_cast<const char*>(data);
  while (size > 0) {
    const ssize_t written = pwrite(file_, bytes, size, offset);
    if (written <= 0) return complete_ = false;
    bytes += written;
    offset += written;
    size -= written;
    // Writing 4 bytes at offset 2 after 10 bytes at 0 leaves the end at 10.
    size_ = std::max(size_, offset);
  }
  return true;
}
