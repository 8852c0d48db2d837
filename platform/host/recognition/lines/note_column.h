// Notes in the margin: short texts in small letters, each beside the line of the text that it is about.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Takes them out of the texts, given by their indexes in the order of painting. Writers paint each of them amid its
/// paragraph, or all of them before or behind the page.
std::vector<int> TakeNotes(const PagePieces& page, std::vector<int>* texts);

}  // namespace host
