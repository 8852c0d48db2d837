// How the items of a list are labelled, by the names of the "ListNumbering" attribute.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

/// "Disc", "Decimal", "LowerRoman"; null for labels that have no name there.
const char* ListNumbering(const Region& list);

}  // namespace host
