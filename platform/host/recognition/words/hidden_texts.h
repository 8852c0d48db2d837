// Text that nobody sees. Most hides in a layer until somebody asks for it: slides show their points one by one, and
// each is read where it stands. But a page may say the same in several languages, one on top of the other.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Takes for seen what hides in a free place. What lies on other text stays hidden, and its whole layer with it.
void ShowHiddenTexts(std::vector<TextPiece>* texts);

/// Marks what a clip takes away as a whole: printed sheets hide their comments so, where another page shows them. Of a
/// text that has no room, the rest is read.
void MarkClippedTexts(std::vector<TextPiece>* texts);

}  // namespace host
