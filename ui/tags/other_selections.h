// What the user has selected or found outside of the Tags panel.
#pragma once

#include <memory>
#include <vector>

#include "engine/find/find.h"
#include "engine/tagtree/pdf_tree_node.h"

namespace accessibility_plugin {

using TreeNodes = std::vector<std::shared_ptr<lumarch::IPDFTreeNode>>;

/// The matches of the element finder; empty when it has found nothing in this document.
std::vector<lumarch::FindInfo> GetFinderMatches(QPD_Document* document);

bool HasSelectedText(QPD_Document* document);

/// Whether a page that is selected in the Content panel counts as all content on it. To search it may. To tag it must
/// not: a page also stays selected when the last row of an edit has gone, and nobody means all of it to be one tag.
enum class SelectedPages { kCount, kAreIgnored };

/// True when the Content panel has selected rows. The row of the document does not count: it is selected until the user
/// picks another one.
bool HasContentPanelItems(QPD_Document* document, SelectedPages pages);
/// The objects and annotations in the selected rows. The selection of the Content panel ends.
TreeNodes TakeContentPanelSelection(QPD_Document* document, SelectedPages pages);

/// Ends the search of the element finder and the selection of the Content panel.
void DropOtherSelections(QPD_Document* document);

}  // namespace accessibility_plugin
