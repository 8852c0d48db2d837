// Titles whose letters stand apart are words all the same, also where the letters stand below each other.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Makes spaced letters reach to the next one of their word, so that nobody takes the gap between them for a blank.
/// They are painted each by itself, or with a blank behind it. A word whose letters stand below each other becomes text
/// that runs down the page.
void JoinSpacedLetters(std::vector<TextPiece>* texts);

}  // namespace host
