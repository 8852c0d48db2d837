// Finds the texts that may go on over the end of a page: the last of the text, of a box, and of a row of steps.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// The first or last block that is no note, caption or aside: what a sentence that crosses the edge of a page or
/// column stands in. The count of the blocks without one.
size_t FirstOfText(const std::vector<TextBlock>& blocks);
size_t LastOfText(const std::vector<TextBlock>& blocks);

/// The last block of a page and the first one of the next, where the edge of the page may part a box between them.
std::optional<std::pair<size_t, size_t>> FindPartedBox(const std::vector<TextBlock>& blocks,
                                                       const std::vector<TextBlock>& nextBlocks);

/// Steps and cards stand side by side, and where the edge of a page parts a row of them, each text goes on in its own
/// column: the blocks that do, and their rests on the next page.
std::vector<std::pair<size_t, size_t>> FindPartedRow(const std::vector<TextBlock>& blocks,
                                                     const std::vector<TextBlock>& nextBlocks);

}  // namespace host
