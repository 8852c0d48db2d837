// Word processors paint what stands on form fields behind all other text: the words of buttons, the labels of check
// boxes, what was filled in.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Moves such texts to their fields, as if they had been painted there.
void PutFieldPrintsInPlace(PagePieces* page);

}  // namespace host
