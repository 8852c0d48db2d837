// Fields that were tagged before the words around them.
#pragma once

#include <vector>

#include "engine/content/reading_order.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// For what the page reads at `content`, and the structure behind the place: where fields follow there that the page
/// has in front of the content, it goes behind them.
TagNodeInsertPos PassFieldsBefore(const TaggedPage& page, const TagNodeInsertPos& place, const ReadingOrder& order,
                                  int content);

/// Those that the new element is the label of, but that are heard with other words, for they were tagged first; and
/// those that it parts from their own label. Fields in cells stay there.
std::vector<QPD_Dictionary*> FindStrayFields(const TaggedPage& page, const ITagTree::Node& label);

}  // namespace lumarch
