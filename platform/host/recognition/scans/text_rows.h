// The rows of a page that show by their baselines alone. Scanned words were put on one baseline when they were laid
// out, see `ScannedWords`.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Returns the indexes of the running texts that were scanned, or of all others: row by row from below, each from left
/// to right.
std::vector<std::vector<int>> TextRows(const std::vector<TextPiece>& texts, bool isScanned);

}  // namespace host
