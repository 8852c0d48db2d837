// The last stage of template tagging, which leaves nothing on the target's pages but text.
#pragma once

#include "engine/tagtree/tag_tree.h"
#include "extension/repeated_blocks.h"

namespace accessibility_plugin {

/// Attaches the text that is still untagged, removes all that is no text, forms with their text too, and marks the text
/// of the structure as real content for other components of the editor. Words get the blanks that they lack.
void FinishTargetPages(QPD_Document* target, lumarch::ITagTree& tree, const RepeatedBlockMap& blocks);

}  // namespace accessibility_plugin
