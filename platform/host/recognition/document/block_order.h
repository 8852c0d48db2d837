// The order in which people read the blocks, tables and figures of a page.
//
// What stands wholly above another part of its column comes first, and so does a heading above all below it. Apart from
// that the order of the content holds: it knows best which column follows which. What was painted out of turn, such as
// boxes, notes and pictures, is read where it stands: between the paragraphs beside it, or with the one that begins on
// its line.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"
#include "platform/host/recognition/page/page_text.h"
#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Returns the blocks in reading order. `objects` are the places of all else that stands on the page. Blocks in one of
/// the frames are read in one go.
std::vector<TextBlock> InReadingOrder(std::vector<TextBlock> blocks, const std::vector<FloatRect>& objects,
                                      const std::vector<FloatRect>& frames, bool isRightToLeft);
/// Returns the blocks of the page together with its tables and figures, in reading order.
std::vector<PagePart> PartsInReadingOrder(const PageText& page, const std::vector<TextBlock>& blocks);

}  // namespace host
