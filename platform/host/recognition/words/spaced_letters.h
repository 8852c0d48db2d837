// Titles whose letters stand apart are words all the same, also where the letters stand below each other.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// For letters that are painted each by itself, or with a blank behind it. Makes them reach to the next one of their
/// word, so that nobody takes the gap between them for a blank. A word that stands upright runs down the page.
void JoinSpacedLetters(std::vector<TextPiece>* texts);

}  // namespace host
