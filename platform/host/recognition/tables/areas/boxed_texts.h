// Lines that a box of their own holds together, and that stand between those of the text beside it.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"

namespace host {

/// Takes notes in the margin out of the texts, such as the version and the date since when a command is there: they are
/// no cells beside the text.
void DropBoxedNotes(const PagePieces& page, std::vector<int>* texts);

/// Makes one cell of each text on a picture in a row, such as a key, and puts it into that row however high it stands.
void PutLabelsInRows(const PagePieces& page, const ChunkReader& reader, std::vector<ChunkLine>* lines);

}  // namespace host
