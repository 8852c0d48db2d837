// Text on a ground that hides other text. Browsers print a banner that is fixed to the window on each page, whatever
// stands there: it would tear the lines below it.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Sets the ground of such texts, and marks what it hides. Where more text lies on grounds than beside them, these are
/// what the page is, and nothing is set.
void FindOverlays(PagePieces* page);

}  // namespace host
