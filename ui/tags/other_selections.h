// What the user has selected or found outside of the Tags panel.
#pragma once

#include <memory>
#include <vector>

#include "engine/find/find.h"
#include "engine/tagtree/pdf_tree_node.h"

namespace accessibility_plugin {

using TreeNodes = std::vector<std::shared_ptr<lumarch::IPDFTreeNode>>;

/// Empty unless the element finder has found something in this document.
std::vector<lumarch::FindInfo> GetFinderMatches(QPD_Document* document);

bool HasSelectedText(QPD_Document* document);

/// The Content panel has selected rows, other than that of the document alone.
bool HasContentPanelItems(QPD_Document* document);
/// The objects and annotations in them. Its selection ends.
TreeNodes TakeContentPanelSelection(QPD_Document* document);

}  // namespace accessibility_plugin
