// The structure type of a region: "P", "H2", "TD".
#pragma once

#include <string>

#include "platform/host/recognition/region.h"

namespace host {

std::string ElementType(const Region& region);

}  // namespace host
