// Texts that stand side by side on a scanned page. Programs that read scans often go straight across them: the first
// line of each, then the second one.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Puts the words of each such text behind each other, where the first of them was read, and a word that stands alone
/// behind what is left of it in its row.
void GatherScannedColumns(PagePieces* page);

}  // namespace host
