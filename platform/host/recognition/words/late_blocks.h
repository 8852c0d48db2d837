// Browsers paint what has a position of its own behind all the rest of the page: cards, price plans, whole sections.
// Each such block is in order, and so is the rest, with white where the block stands.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Moves late blocks into the white that was left for them, as if they had been painted there.
void PutLateBlocksInPlace(PagePieces* page);

}  // namespace host
