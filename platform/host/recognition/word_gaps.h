// Where the page parts two words by a gap or by the end of a line alone. Whoever reads by the structure gets the
// characters and nothing else, and would hear one word.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// For two texts of the page that are read one after the other.
bool LacksBlankBetween(const PagePieces& page, int text, int next);
/// For a text behind which the paragraph goes on on the next page.
bool LacksBlankAtPageEnd(const PagePieces& page, int text);

}  // namespace host
