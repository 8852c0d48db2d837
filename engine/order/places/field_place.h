// Fields that were tagged before the words around them.
#pragma once

#include <vector>

#include "engine/content/reading_order.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Fields that follow the place in the structure may be read before the content that is to go there. Returns the place
/// behind them, or else the same place. `content` is the content's place in the order.
TagNodeInsertPos PassFieldsBefore(const TaggedPage& page, const TagNodeInsertPos& place, const ReadingOrder& order,
                                  int content);

/// Returns fields that were tagged before the new element and are now heard with the wrong words: those whose label it
/// is, and those that it parts from their own label. Fields in cells are not among them, since they stay there.
std::vector<QPD_Dictionary*> FindStrayFields(const TaggedPage& page, const ITagTree::Node& label);

}  // namespace lumarch
