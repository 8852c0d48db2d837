// Artifacts that a frame around words does not mean.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Takes out artifacts that a frame around words does not mean. One is meant only when the frame holds all of it and it
/// says something. So a stamp that reaches into a line stays what it is, and so do the dots that lead to a page number.
void LeaveOutCutArtifacts(ContentPieces& pieces);

}  // namespace lumarch
