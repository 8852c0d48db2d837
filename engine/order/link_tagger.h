// Ties a link to the text that it stands over.
#pragma once

#include "engine/order/content_piece.h"

namespace lumarch {

class CTagTree;

/// The pieces become objects in marked content that holds nothing else.
std::vector<PageObjectLocation> MakeOwnSequences(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// See `IPDF_Order::RetagSelectionWithLinks`. To be called within an edit. False, and nothing done, unless all the text
/// belongs to one marked-content sequence that the structure refers to.
bool TagLinkText(QPD_Document* document, QPD_Page* page, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                 QPD_Annot* link);

}  // namespace lumarch
