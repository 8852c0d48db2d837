// Joins the words of justified lines in narrow cells. They stand further apart than columns do, but about equally far.
// Such a line ends where others of its column do, or its text goes on right below it.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_reader.h"

namespace host {

/// Joins the words of such lines, before anything is judged by the white between them.
void JoinJustifiedCells(const PagePieces& page, const ChunkReader& reader, std::vector<ChunkLine>* lines);

}  // namespace host
