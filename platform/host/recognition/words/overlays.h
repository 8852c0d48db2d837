// Text on a ground that hides other text. Browsers print a banner that is fixed to the window on each page, whatever
// stands there: it would tear the lines below it.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Marks texts that lie on such a ground, and those that it hides. Where more text lies on grounds than beside them,
/// the grounds are the page itself, and nothing is marked.
void FindOverlays(PagePieces* page);

}  // namespace host
