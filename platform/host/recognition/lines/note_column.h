// Finds notes in the margin: short texts in small letters, each beside the line of the text that it is about.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Takes the notes out of the texts and returns them. Both are indexes in the order of painting. Writers paint each
/// note amid its paragraph, or all of them before or behind the page.
std::vector<int> TakeNotes(const PagePieces& page, std::vector<int>* texts);

}  // namespace host
