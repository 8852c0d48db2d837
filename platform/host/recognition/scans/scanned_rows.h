// The rows of a scanned page. The words of each were put on one baseline when they were laid out, see `ScannedWords`.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// The indexes of the running texts, row by row from below, each from left to right.
std::vector<std::vector<int>> ScannedRows(const std::vector<TextPiece>& texts);

}  // namespace host
