// Places for new structure behind something that is there.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Last in the parent.
TagNodeInsertPos GetEnd(const ITagTree::Node& parent);
/// Readers overlook what stands beside the element that holds the whole document.
TagNodeInsertPos GetEndOfDocument(const ITagTree::Node& root);
/// Behind the reference, or behind its element when that holds nothing else. The document and the parts of a row or a
/// list item are never left.
TagNodeInsertPos GetPlaceBehind(const ITagTree::Node& reference);
/// The same outside of all that is read as one, such as a figure or a link.
TagNodeInsertPos GetHeardPlaceBehind(const ITagTree::Node& reference);

bool IsInArtifact(const ITagTree::Node& reference);

}  // namespace lumarch
