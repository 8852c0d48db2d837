// Ties a link to the text that it stands over.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// See `IPDF_Order::RetagSelectionWithLinks`. To be called within an edit. False, and nothing done, unless all the text
/// belongs to one marked-content sequence that the structure refers to.
bool TagLinkText(QPD_Document* document, QPD_Page* page, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                 QPD_Annot* link);

}  // namespace lumarch
