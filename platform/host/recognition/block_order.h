// The order in which people read the blocks, tables and figures of a page.
//
// What stands wholly above another part of its column comes first. Apart from that the order of the content holds: it
// knows best which column follows which.
#pragma once

#include <vector>

#include "platform/host/recognition/page_text.h"
#include "platform/host/recognition/text/text_block.h"

namespace host {

struct PagePart {
  enum Kind { kBlock, kContents, kTable, kFigure };

  Kind kind;
  /// Among the blocks, tables of contents, tables or figures of the page.
  size_t index;
  FloatRect box;
};

std::vector<TextBlock> InReadingOrder(std::vector<TextBlock> blocks, const std::vector<LayoutLine>& lines);
/// The blocks of the page's lines together with its tables and figures.
std::vector<PagePart> PartsInReadingOrder(const PageText& page, const std::vector<TextBlock>& blocks);

}  // namespace host
