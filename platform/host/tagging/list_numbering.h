// How the items of a list are labelled, by the names of the "ListNumbering" attribute.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

/// The name for the labels of the list, such as "Disc", "Decimal" or "LowerRoman". Null when they have none.
const char* ListNumbering(const Region& list);

}  // namespace host
