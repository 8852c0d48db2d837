// Ties a link to the text that it stands over.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Makes the pieces objects in marked content that holds nothing else, and returns these.
std::vector<PageObjectLocation> MakeOwnSequences(const TaggedPage& page, const ContentPieces& pieces);

/// Returns the links that lie over some of the pieces and have no words of their own. Text that is tagged already has
/// the links that somebody wants it to have.
std::vector<QPD_Dictionary*> FindLinksOverNewText(const TaggedPage& page, const ContentPieces& pieces);

/// Does the work of `IPDF_Order::RetagSelectionWithLinks`. Call it within an edit. False, with nothing done, unless all
/// the text belongs to one marked-content sequence that the structure refers to.
bool TagLinkText(QPD_Document* document, QPD_Page* page, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                 QPD_Annot* link);

}  // namespace lumarch
