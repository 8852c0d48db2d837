// A word such as "DRAFT" or "COPY" that lies aslant across the text of a page. It is no part of what is said.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Finds them in a page that runs from left to right, and marks them.
void MarkWatermarks(std::vector<TextPiece>* texts);

/// Writers may draw their letters instead: those are no drawings of the page. Finds and drops what lies so across lines
/// of text or the rows of a table.
void DropDrawnWatermarks(PagePieces* page);
/// Takes out all that belongs to these drawings.
void DropWatermarks(const std::vector<Drawing>& watermarks, PagePieces* page);

}  // namespace host
