// The order in which people read the lines of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/layout_line.h"

namespace host {

/// Content mostly stands in the order in which it is read, and then knows best. Where it does not, the page is cut at
/// its widest gaps.
void PutInReadingOrder(std::vector<LayoutLine>* lines);

}  // namespace host
