// A new file that waits for its place, with one stream to write it.
#pragma once

#include <optional>

#include "platform/files/replacement_file.h"
#include "platform/host/base/file_write_stream.h"

struct QS_FileAccess {
  explicit QS_FileAccess(const std::string& path) : file(path) {
    if (file.Stream()) stream.emplace(fileno(file.Stream()));
  }

  /// Closes the stream. False when not all bytes reached the file.
  bool EndStream() {
    if (stream) isComplete = stream->IsComplete();
    stream.reset();
    return isComplete;
  }

  files::ReplacementFile file;
  std::optional<QS_FileWriteStream> stream;
  bool isComplete = false;
};
