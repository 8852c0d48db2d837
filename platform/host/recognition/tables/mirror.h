// Mirrors a page, so that the finders of tables need not ask from which side it is read.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

FloatRect Mirrored(const FloatRect& box);
PagePieces Mirrored(PagePieces page);

}  // namespace host
