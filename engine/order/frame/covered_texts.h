// Texts that lie below a banner or another opaque ground.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Takes out the texts that a banner covers, when the frame holds only the banner and what is written on it. Nobody
/// sees the text below, so it is not meant.
void LeaveOutCoveredTexts(QPD_Page* page, ContentPieces& pieces);

}  // namespace lumarch
