// The bullets of a scanned list, which programs that read scans take for letters and other signs: "e Wash at thirty
// degrees."
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Finds the signs that are bullets in a page that runs from left to right, and reads them as such.
void ReadScannedBullets(std::vector<TextPiece>* texts);

}  // namespace host
