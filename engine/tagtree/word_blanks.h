// Blanks between the words of tagged text. Whoever reads by the structure gets the characters and nothing else: where
// only a gap or the end of a line parts two words, they would hear one.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// To be called for a node wherever something else stands beside it now, or will when it leaves. The text there gets
/// the blanks that it lacks at the end of the edit; pages look the same afterwards. The text of an element is its own
/// with that of the links and spans in it.
void SeparateWordsAround(CTagTree& tree, const ITagTree::Node& node);

}  // namespace lumarch
