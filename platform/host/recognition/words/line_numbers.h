// Drafts, laws and editions of old texts count their lines in the margin. The numbers are no part of what is said.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Marks the numbers of lines as unread, on a page that runs from left to right.
void MarkLineNumbers(std::vector<TextPiece>* texts);

}  // namespace host
