// Where annotations are read: behind the text that tells what they are for, as automatic tagging has them.
#pragma once

#include <functional>
#include <vector>

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;
class ReadingOrder;

/// Calls back with each annotation and the place for it, from the last to the first, so that annotations with one place
/// keep their order. Call it within an edit: a text that goes on behind an annotation is cut there.
void PlaceAnnotations(CTagTree& tree, QPD_Page* page, const std::vector<QPD_Dictionary*>& annotations,
                      const std::function<void(QPD_Dictionary* annotation, const TagNodeInsertPos& place)>& put);

/// Whether the node holds nothing but fields that the page reads in front of the place.
bool HoldsFieldsBefore(const ITagTree::Node& node, const ReadingOrder& order, int place);

}  // namespace lumarch
