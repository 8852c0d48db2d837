// Fax data (CCITT groups 3 and 4), by way of libtiff.
#pragma once

#include <string_view>

#include "platform/host/drawing/samples.h"

namespace host {

/// Reads samples of 1 bit. The parameters of the filter, which may be null, say what is black. False when nothing can
/// be read.
bool ReadFax(std::string_view fax, QPD_Dictionary* parameters, int height, Samples* samples);

}  // namespace host
