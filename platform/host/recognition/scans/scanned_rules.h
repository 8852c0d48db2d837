// The upright rules of a scanned table, which programs that read scans take for letters: "Miller | 204".
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Finds the letters that are rules in a page that runs from left to right, and marks them as unread. Some bars are an
/// "I" that was read badly, and stay.
void MarkScannedRules(std::vector<TextPiece>* texts);

}  // namespace host
