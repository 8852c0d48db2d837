// Makes characters of a text object an object of their own.
#pragma once

#include <vector>

#include "engine/content/page_content_edit.h"
#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Whether the piece is only a part of what can be seen of its text, so that the text would be cut.
bool IsPartOfText(const ContentPiece& piece);

/// Whether the piece is text in which nothing is to be seen.
bool IsBlankText(const ContentPiece& piece);

/// Cuts text objects where the pieces begin and end, and returns where the pieces are then, in their order. No
/// character moves on the page. What is cut off stays in its marked content, in front of the piece or behind it. Blanks
/// at an end of a text are not cut off.
std::vector<PageObjectLocation> SplitTextObjects(PageContentEdit& edit, QPD_Page* page, const ContentPieces& pieces);
/// Does the same as an edit of its own, for callers that go on with other edits: undo takes back one after the other.
std::vector<PageObjectLocation> SplitTextObjects(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
