// Ties a link to the text that it stands over.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// See `IPDF_Order::RetagSelectionWithLinks`. Nothing happens unless all the text belongs to one marked-content
/// sequence that the structure refers to.
void TagTextAsLink(QPD_Document* document, int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts,
                   QS_IntArray* ends, QPD_Annot* link);

}  // namespace lumarch
