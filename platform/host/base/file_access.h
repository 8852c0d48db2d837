// A file that hands out one stream to write to.
#pragma once

#include <memory>

#include "platform/host/base/file_write_stream.h"

struct QS_FileAccess {
  std::unique_ptr<QS_FileWriteStream> stream;
};
