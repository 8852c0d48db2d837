// Text that a layer hides until somebody asks for it. Slides show their points one by one, and each is read where it
// stands. But a page may say the same in several languages, one on top of the other.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Takes for seen what hides in a free place. What lies on other text stays hidden, and its whole layer with it.
void ShowHiddenTexts(std::vector<TextPiece>* texts);

}  // namespace host
