// Notes in boxes in the margin, such as the version and the date since when a command is there: their lines stand
// between those of the text, and are no cells beside it.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Takes them out of the texts.
void DropBoxedNotes(const PagePieces& page, std::vector<int>* texts);

}  // namespace host
