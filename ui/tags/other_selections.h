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

/// Whether a page that is selected in the Content panel stands for what is on it. To search there is fine. But a page
/// is also what stays selected when the last row of an edit has gone, and nobody means all of it to be one tag.
enum class SelectedPages { kCount, kAreIgnored };

/// The Content panel has selected rows, other than that of the document, which is selected until the user picks
/// another.
bool HasContentPanelItems(QPD_Document* document, SelectedPages pages);
/// The objects and annotations in them. Its selection ends.
TreeNodes TakeContentPanelSelection(QPD_Document* document, SelectedPages pages);

}  // namespace accessibility_plugin
