// Texts that lie below a banner or another opaque ground.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Whoever frames nothing but the ground and what is written on it does not mean the text below, which nobody sees.
void LeaveOutCoveredTexts(QPD_Page* page, ContentPieces& pieces);

}  // namespace lumarch
