// Joins the large letter that a chapter or an article may begin with to its word. Lines stand in beside such a letter.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Puts such letters, which are lines of their own so far, in front of the lines that they begin.
void JoinInitials(std::vector<LayoutLine>* lines);

/// Drops the blank behind such letters. Word processors end their frame with one, which lies on the rest of the word.
void CloseInitials(const std::vector<LayoutLine>& lines, PagePieces* page);

}  // namespace host
