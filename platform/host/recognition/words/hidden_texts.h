// Text that nobody sees. Most hides in a layer until somebody asks for it: slides show their points one by one, and
// each is read where it stands. But a page may say the same in several languages, one on top of the other.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Marks hidden texts as seen where their place is free. If one text of a layer lies on other text, the whole layer
/// stays hidden.
void ShowHiddenTexts(std::vector<TextPiece>* texts);

/// Marks texts that a clip hides as a whole. Printed sheets hide their comments so, where another page shows them. A
/// text that is partly seen is read whole: it only lacks room.
void MarkClippedTexts(std::vector<TextPiece>* texts);

}  // namespace host
