// Texts that stand side by side and were painted by turns: the first line of each, then the second one. Programs that
// read scans often go straight across them, and many others do so with addresses.
#pragma once

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Puts the words of each such text behind each other, at the place where the first of them was painted. On a scanned
/// page, a word that stands alone is read behind the words on its left in its row.
void GatherWovenColumns(PagePieces* page);

}  // namespace host
