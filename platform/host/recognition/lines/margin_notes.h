// Notes in the margin, among the lines of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Writers paint a note in the margin behind the line that it stands beside, in the midst of a paragraph. It is read
/// before that: often it names what the paragraph is about.
void MoveNotes(std::vector<LayoutLine>* lines);

}  // namespace host
