// Blocks above the title of a page, such as name, address and personal data in a curriculum vitae.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"

namespace host {

/// Puts these blocks before the title, each in one go and the left one first, in whatever order they were painted. The
/// parts go in the order of painting, and the text runs from the left.
void PutBlocksAboveTitle(std::vector<PagePart>* parts);

}  // namespace host
