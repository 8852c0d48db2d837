// What the captions of tables say about the columns of text that were found.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// Parts the areas at the captions within them, and marks those that a caption names.
void ReadCaptions(const std::vector<FloatRect>& captions, const std::vector<ChunkLine>& lines,
                  std::vector<TableArea>* areas);

}  // namespace host
