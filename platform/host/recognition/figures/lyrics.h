// The words at a score. Programs for music paint them among the notes, in any order.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Puts the lyrics into the order of their rows, from above.
void PutLyricsInRows(PagePieces* page);

}  // namespace host
