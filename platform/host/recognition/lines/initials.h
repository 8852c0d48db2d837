// The large letter that a chapter or an article may begin with. It belongs to its word, and lines stand in beside it.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Puts such letters, which are lines of their own so far, in front of the lines that they begin.
void JoinInitials(std::vector<LayoutLine>* lines);

/// Word processors end the frame of such a letter with a blank, which lies on the rest of the word: it is not read.
void CloseInitials(const std::vector<LayoutLine>& lines, PagePieces* page);

}  // namespace host
