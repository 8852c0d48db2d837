// Blanks between the words of tagged text. Whoever reads by the structure gets the characters and nothing else: where
// only a gap or the end of a line parts two words, they would hear one.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// Gives the text around the node the blanks that it lacks, at the end of the edit. Call it for a node when something
/// else stands beside it now, or will when it leaves. Pages look the same afterwards. Links and spans in an element
/// count as parts of its text.
void SeparateWordsAround(CTagTree& tree, const ITagTree::Node& node);

}  // namespace lumarch
