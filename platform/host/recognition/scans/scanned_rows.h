// The lines of a scanned page, as the program that read it has placed its words.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// The indexes of the running texts, line by line from below, each from left to right.
std::vector<std::vector<size_t>> ScannedRows(const std::vector<TextPiece>& texts);

}  // namespace host
