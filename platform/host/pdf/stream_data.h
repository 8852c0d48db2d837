// Data of a stream that the document's file does not have yet.
#pragma once

#include <memory>
#include <string>

#include "platform/host/base/file_stream.h"

namespace host {

struct StreamData {
  std::string bytes;
  /// When set, the data is the content of this file.
  std::unique_ptr<QS_FileStream> file;
};

}  // namespace host
