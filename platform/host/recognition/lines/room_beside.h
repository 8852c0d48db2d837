// Tells how far the lines of a page could go: up to a box, a picture or another column beside them.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Sets `beside` for the lines. `objects` are the places of tables and of all else that is no text.
void FindRoomBeside(const std::vector<FloatRect>& objects, bool isRightToLeft, std::vector<LayoutLine>* lines);

}  // namespace host
