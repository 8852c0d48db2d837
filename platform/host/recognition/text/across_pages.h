// Finds the texts that may go on over the end of a page: the last of the text, of a box, and of a row of steps.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Returns the index of the first or last block that is no note, caption or aside. A sentence that crosses the edge of
/// a page or column stands in such a block. Returns the count of the blocks when there is none.
size_t FirstOfText(const std::vector<TextBlock>& blocks);
size_t LastOfText(const std::vector<TextBlock>& blocks);

/// Returns the last block of a page and the first one of the next when the edge of the page may part a box between
/// them.
std::optional<std::pair<size_t, size_t>> FindPartedBox(const std::vector<TextBlock>& blocks,
                                                       const std::vector<TextBlock>& nextBlocks);

/// Returns the blocks of a row of steps or cards that the edge of the page parts, each with its rest on the next page.
/// Such texts stand side by side, and each goes on in its own column.
std::vector<std::pair<size_t, size_t>> FindPartedRow(const std::vector<TextBlock>& blocks,
                                                     const std::vector<TextBlock>& nextBlocks);

}  // namespace host
