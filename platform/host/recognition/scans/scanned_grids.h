// The ruled lines of a scanned sheet, which only its picture shows.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Adds the lines on the picture to the rules of a page whose text was read off it, if a table may stand there.
void ReadScannedGrids(PagePieces* page);

}  // namespace host
