// How far the lines of a page could go: up to a box, a picture or another column beside them.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Sets `beside`. `objects` are the places of what is no text, of tables and the like.
void FindRoomBeside(const std::vector<FloatRect>& objects, bool isRightToLeft, std::vector<LayoutLine>* lines);

}  // namespace host
