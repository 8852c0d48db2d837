#include "platform/host/base/file_write_stream.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>

std::unique_ptr<QS_FileWriteStream> QS_FileWriteStream::Open(const std::string& path, Content content) {
  const int flags = O_WRONLY | O_CREAT | O_CLOEXEC | (content == Content::kEmpty ? O_TRUNC : 0);
  const int file = open(path.c_str(), flags, 0666);
  if (file < 0) return nullptr;
  struct stat status {};
  fstat(file, &status);
  return std::unique_ptr<QS_FileWriteStream>(new QS_FileWriteStream(file, status.st_size));
}

QS_FileWriteStream::~QS_FileWriteStream() { close(file_); }

bool QS_FileWriteStream::Write(const void* data, uint64_t offset, uint64_t size) {
  const char* bytes = static_cast<const char*>(data);
  while (size > 0) {
    const ssize_t written = pwrite(file_, bytes, size, offset);
    if (written <= 0) return complete_ = false;
    bytes += written;
    offset += written;
    size -= written;
    size_ = std::max(size_, offset);
  }
  return true;
}
