// Whether the words on an image say all that it shows: on the ground of a text, and on a scan whose text was
// recognised.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// `box` is that of an image, which may be cut to strips. False when there are no words on it.
bool IsSaidByWords(const PagePieces& page, const FloatRect& box);

}  // namespace host
