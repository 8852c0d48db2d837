// Places for new structure behind something that is there.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Returns the place behind the last kid of the parent.
TagNodeInsertPos GetEnd(const ITagTree::Node& parent);
/// Returns the place at the end of the element that holds the whole document. Readers overlook what stands beside that.
TagNodeInsertPos GetEndOfDocument(const ITagTree::Node& root);
/// Returns the place behind the reference, or behind its element when that holds nothing else. It never lies outside of
/// the document element or of a part of a row or list item.
TagNodeInsertPos GetPlaceBehind(const ITagTree::Node& reference);
/// Returns such a place outside of all that is read as one, such as a figure or a link.
TagNodeInsertPos GetHeardPlaceBehind(const ITagTree::Node& reference);

bool IsInArtifact(const ITagTree::Node& reference);

}  // namespace lumarch
