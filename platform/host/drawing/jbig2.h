// JBIG2 data, by way of jbig2dec. An editor that was built without that library says so once, and reads none.
#pragma once

#include <string_view>

#include "platform/host/drawing/samples.h"

namespace host {

/// Reads samples of 1 bit, black 0. `globals` is the data that several images share; it may be empty. False when
/// nothing can be read.
bool ReadJbig2(std::string_view jbig2, std::string_view globals, Samples* samples);

}  // namespace host
