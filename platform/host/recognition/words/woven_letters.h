// Letters that a font lacks. Writers leave gaps for them in a line, which they paint in one go, and fill these with the
// letters of another font behind it: "t   b y", then "ừ ả".
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Puts such letters into the gaps where they are read, with the blanks behind them.
void WeaveLetters(PagePieces* page);

}  // namespace host
