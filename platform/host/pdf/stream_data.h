// Data of a stream that the document's file does not have yet.
#pragma once

#include <memory>
#include <string>

#include "platform/host/base/file_stream.h"

namespace host {

struct StreamData {
  std::string bytes;
  /// The file with the data; null when they stand in memory.
  std::unique_ptr<QS_FileStream> file;
};

}  // namespace host
