/*
 * Reads regular files by position. Each read names its own offset, so the stream keeps no place in
 * the file and reads may come in any order. Size and version are asked of the system anew each
 * time and follow changes to the open file.
 */
#include "platform/host/base/file_stream.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

namespace host {

FileVersion FileVersion::Of(int file) {
  struct stat found;
  if (fstat(file, &found) != 0) return {};
  return {static_cast<uint64_t>(found.st_size), found.st_mtim.tv_sec * 1'000'000'000 + found.st_mtim.tv_nsec};
}

}  // namespace host

std::unique_ptr<QS_FileStream> QS_FileStream::Open(const std::string& path) {
  // Opened without waiting, since a pipe would wait for its other end.
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
  if (file < 0) return nullptr;
  std::unique_ptr<QS_FileStream> stream(new QS_FileStream(file));
  struct stat status;
  if (fstat(file, &status) == 0 && S_ISREG(status.st_mode)) return stream;
  stream.reset();
  // Set after the stream is gone, because closing the file may itself change `errno`.
  errno = S_ISDIR(status.st_mode) ? EISDIR : EOPNOTSUPP;
  return nullptr;
}

QS_FileStream::~QS_FileStream() { close(file_); }

size_t QS_FileStream::ReadSome(char* buffer, uint64_t offset, size_t length) const {
  size_t done = 0;
  while (done < length) {
    const ssize_t count = pread(file_, buffer + done, length - done, offset + done);
    // 0 means the end of the file, a negative count an error; what was read before still counts.
    if (count <= 0) break;
    done += count;
  }
  return done;
}

bool QS_FileStream::Read(void* buffer, uint64_t offset, size_t length) const {
  return ReadSome(static_cast<char*>(buffer), offset, length) == length;
}

std::string QS_FileStream::Content() const {
  std::string content(Size(), '\0');
  // The file may have shrunk since its size was asked; the unread tail is cut off.
  content.resize(ReadSome(content.data(), 0, content.size()));
  return content;
}
