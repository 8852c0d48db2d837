// Fax data (CCITT groups 3 and 4), by way of libtiff.
#pragma once

#include <string_view>

#include "platform/host/drawing/samples.h"

namespace host {

/// Samples of 1 bit, black as the parameters of the filter say, which may be null. False when nothing can be read.
bool ReadFax(std::string_view fax, QPD_Dictionary* parameters, int height, Samples* samples);

}  // namespace host
