// The words of a justified line in a narrow cell stand further apart than columns do.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunk_lines.h"

namespace host {

/// Puts those together that fill a line as a single chunk of another one does.
void JoinStretchedWords(std::vector<ChunkLine>* lines);

}  // namespace host
