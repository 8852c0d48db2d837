// Fields that were tagged before the words around them.
#pragma once

#include <vector>

#include "engine/content/reading_order.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// For what the page reads at `content`, and the structure behind the place: where fields follow there that the page
/// has in front of the content, it goes behind them.
TagNodeInsertPos PassFieldsBefore(CTagTree& tree, QPD_Page* page, const TagNodeInsertPos& place,
                                  const ReadingOrder& order, int content);

/// Those that the new element is the label of, but that are heard with other words, for they were tagged first; and
/// those that it parts from their own label. Fields in cells stay there.
std::vector<QPD_Dictionary*> FindStrayFields(CTagTree& tree, QPD_Page* page, const ITagTree::Node& label);

/// For a field that is heard apart from its label; without a parent where it is heard with words that stand nearer to
/// it. Fields in cells stay there.
TagNodeInsertPos FindPlaceBeside(CTagTree& tree, QPD_Page* page, const ITagTree::Node& label, QPD_Dictionary* field);

/// For fields in their cells: those that share one with words go where they are read among these.
void PutFieldsBesideTexts(CTagTree& tree, QPD_Page* page, const std::vector<QPD_Dictionary*>& fields);

/// Form fields that the height on the page goes through, whatever they are tagged as.
std::vector<QPD_Dictionary*> GetFieldsAt(QPD_Page* page, float height);

}  // namespace lumarch
