// Tags what was chosen as a table.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Makes a "Table" with the rows and cells that the host recognises. What was chosen beside them becomes rows of one
/// cell each, at their height. The element, unless null, is the table's parent. False, and nothing done, when there is
/// nothing to tag or the page cannot be recognised.
bool TagAsTable(QPD_Document* document, QPD_Page* page, int pageIndex, const ContentPieces& pieces,
                const ITagTree::Node& element);

}  // namespace lumarch
