// Texts that a frame around another one cannot leave out.
#pragma once

#include "engine/order/content_piece.h"

namespace lumarch {

/// Whoever frames a paragraph that runs around a picture and below it cuts the caption, which is not meant: beside a
/// larger text that the frame holds as a whole, another one is left out where an edge runs through its lines.
void LeaveOutCutTexts(QPD_Page* page, ContentPieces& pieces);

}  // namespace lumarch
