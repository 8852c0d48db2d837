// Tells whether a text goes on at the top of the next column or page.
#pragma once

#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

class LineBreaking;

/// True when the line `next` of `nextLines`, the first of a page or column, can be the next one of the block, which
/// ends the one before. `lines` are those of the block.
bool GoesOnAcross(const TextBlock& block, const std::vector<LayoutLine>& lines, int next,
                  const std::vector<LayoutLine>& nextLines, const LineBreaking& breaking);

}  // namespace host
