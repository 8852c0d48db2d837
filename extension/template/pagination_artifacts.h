// Headers and footers of the target. They are artifacts that say which of the two they are and which edge they are
// attached to, as the page is shown.
#pragma once

#include "engine/tagtree/tag_tree_node.h"

namespace accessibility_plugin {

/// Marks headers and footers anew where the artifact says something else than its place in the margin does. Returns how
/// many were marked.
int FixHeaderFooterArtifacts(QPD_Document* document);

/// Makes the text of the target a header or a footer that lies where the template has this running title.
void MarkRunningTitleArtifacts(lumarch::ITagTreeNode& title, QPD_Document* templateDocument, QPD_Document* target);

}  // namespace accessibility_plugin
