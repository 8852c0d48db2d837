// Artifacts that a frame around words does not mean.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Beside words that are heard an artifact is meant only when the frame holds all of it, and it says something: a stamp
/// that reaches into a line stays what it is, and so do the dots that lead to a page number.
void LeaveOutCutArtifacts(ContentPieces& pieces);

}  // namespace lumarch
