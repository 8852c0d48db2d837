// A word such as "DRAFT" or "COPY" that lies aslant across the text of a page. It is no part of what is said.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Marks the words of watermarks as unread, on a page that runs from left to right.
void MarkWatermarks(std::vector<TextPiece>* texts);

/// Moves watermarks that are drawn letter by letter from the drawings to `watermarks`. They are told by their lying
/// across lines of text or rows of a table.
void DropDrawnWatermarks(PagePieces* page);
/// Drops all drawings, rules and boxes that belong to these watermarks.
void DropWatermarks(const std::vector<Drawing>& watermarks, PagePieces* page);

}  // namespace host
