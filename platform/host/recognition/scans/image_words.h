// Tells whether the words on an image say all that it shows. That may be so for the ground of a text, and for a scan
// whose text was recognised.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Whether the words in the box say all that the image there shows. The image may be cut to strips. False when there
/// are no words on it.
bool IsSaidByWords(const PagePieces& page, const FloatRect& box);

}  // namespace host
