// Titles whose letters stand apart, each painted by itself or with a blank behind it, are words all the same.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Makes the letters of such words reach to the next one, so that nobody takes the gap between them for a blank.
void JoinSpacedLetters(std::vector<TextPiece>* texts);

}  // namespace host
