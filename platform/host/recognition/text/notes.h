// Footnotes: small text at the foot of a column that begins with a mark. The text above them goes on around them.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Sets `isNote` for the footnotes among the blocks of a page.
void FindNotes(const std::vector<LayoutLine>& lines, const TextLook& body, std::vector<TextBlock>* blocks);

/// Sets `isSmallPrint` for small text right below one of the objects, which are the tables and figures of the page.
void FindCaptions(const std::vector<LayoutLine>& lines, const TextLook& body, const std::vector<FloatRect>& objects,
                  std::vector<TextBlock>* blocks);

/// Sets `isAside` for boxes beside the text and for pulled quotes.
void FindAsides(const std::vector<LayoutLine>& lines, const TextLook& body, std::vector<TextBlock>* blocks);

/// The first or last block that is no note, caption or aside: what a sentence that crosses the edge of a page or
/// column stands in. The count of the blocks without one.
size_t FirstOfText(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines);
size_t LastOfText(const std::vector<TextBlock>& blocks, const std::vector<LayoutLine>& lines);

/// The last block of a page and the first one of the next, where the edge of the page may part a box between them.
std::optional<std::pair<size_t, size_t>> FindPartedBox(const std::vector<TextBlock>& blocks,
                                                       const std::vector<LayoutLine>& lines,
                                                       const std::vector<TextBlock>& nextBlocks,
                                                       const std::vector<LayoutLine>& nextLines);

/// Steps and cards stand side by side, and where the edge of a page parts a row of them, each text goes on in its own
/// column: the blocks that do, and their rests on the next page.
std::vector<std::pair<size_t, size_t>> FindPartedRow(const std::vector<TextBlock>& blocks,
                                                     const std::vector<LayoutLine>& lines,
                                                     const std::vector<TextBlock>& nextBlocks,
                                                     const std::vector<LayoutLine>& nextLines);

}  // namespace host
